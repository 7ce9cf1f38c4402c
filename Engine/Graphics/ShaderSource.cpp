/*
 * Holds the GLSL for all kinds of shaders as two strings without a #version line; ShaderProgram
 * puts that and the kind's defines in front. The vertex stage passes coordinates, colour and layer
 * on. The fragment stage takes one branch of its #if chain, from TEXT to WATER, where the first
 * define that matches wins and the last branch shows the plain picture. DESATURATE works in that
 * last branch only. BAND, ALPHA_GREYS and CLIP then change the result in this order, whatever the
 * branch was. A layer below 0 stands for no picture and reads as white, so the colours alone
 * remain.
 */
#include "Engine/Graphics/ShaderSource.h"

// With SPRITE only the depth is changed, so nothing moves on the screen. The pull towards the
// camera fades with the distance w: at 21 it is 0.0044 * 21 * 0.5 = 0.0462, which is 0.0022 after
// the division by w, and from 42 on it is 0. The max and min keep the pull from crossing the near
// plane at -w; a point that lay before that plane already keeps its own z and is clipped as usual.
// The layer is flat, as a value blended between corners would name a wrong layer. Vertex data must
// match the four fixed locations.
const char* const ShaderSource::kVertex = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec4 aUvAndSecond;      // in one: without a graphics card each costs time
layout(location = 2) in vec4 aColor;
layout(location = 3) in float aLayer;
uniform mat4 uViewProjection;
out vec4 vUvAndSecond;
out vec4 vColor;
flat out float vLayer;

void main()
{
    gl_Position = uViewProjection * vec4(aPosition, 1);
#ifdef SPRITE
    // A hump of the ground right before a thing would cut off its feet. What rises behind the horizon stays behind it, and
    // what lies right before the camera is still seen.
    const float horizon = 42.0;
    float nearer = gl_Position.z - 0.0044 * gl_Position.w * max(1.0 - gl_Position.w / horizon, 0.0);
    gl_Position.z = max(nearer, min(gl_Position.z, -gl_Position.w));
#endif
    vUvAndSecond = aUvAndSecond;
    vColor = aColor;
    vLayer = aLayer;
}
)";

// Colours of textures and results are multiplied by their alpha; with alpha 0 light is added.
const char* const ShaderSource::kFragment = R"(
in vec4 vUvAndSecond;
in vec4 vColor;
flat in float vLayer;
uniform sampler2DArray uPicture;
uniform sampler2DArray uSecond;
uniform vec4 uLook[10];
uniform vec2 uWorld;
uniform vec3 uDaylight;
out vec4 oColor;

#define vUv vUvAndSecond.xy
#define vSecond vUvAndSecond.zw
#define lookColor uLook[0]
#define lookMainColor uLook[1]
#define lookOutlineColor uLook[2]
#define lookPrimary uLook[3]
#define lookSecondary uLook[4]
#define lookShadowColor uLook[3]
#define lookBody uLook[5]
#define lookOutline uLook[6]
#define lookClip uLook[7]
#define lookFade uLook[8].x
#define lookSaturation uLook[8].y
#define lookPixelSizeX uLook[8].z
#define lookLightFromAlpha uLook[8].w
#define lookTiling uLook[9].xy
#define lookHasSecond (uLook[9].z > 0.5)
#define worldGrey uWorld.x
#define worldTime uWorld.y

vec4 Picture(vec2 uv)
{
    vec4 texel = texture(uPicture, vec3(uv, max(vLayer, 0)));
    return vLayer < 0 ? vec4(1) : texel;
}

vec4 MeanOfPicture() { return vLayer < 0 ? vec4(1) : textureLod(uPicture, vec3(0.5, 0.5, vLayer), 16.0); }

vec4 Multiplied(vec4 color) { return vec4(color.rgb * color.a, color.a); }
vec3 Greyed(vec3 color, float saturation) { return mix(vec3(dot(color, vec3(0.3, 0.59, 0.11))), color, saturation); }

// From 0 to 1 between two distances, but never within less than a pixel.
float Fade(vec2 range, float distance)
{
    float middle = (range.x + range.y) / 2 + lookBody.z;
    float reach = max((range.y - range.x) / 2, max(fwidth(distance) * 0.6, 0.0001));
    return clamp((distance - middle) / reach / 2 + 0.5, 0, 1);
}

// Where the picture may be seen at all: inside a frame that softens towards its edge.
float Clipped(vec2 point)
{
    vec2 inside = clamp((lookClip.xy - abs(point - lookClip.zw)) * lookFade, 0, 1);
    return inside.x * inside.y;
}

// What stands in the light of the day, of its end, or of the moon.
vec3 InDaylight(vec3 color, float amount) { return color * mix(vec3(1), uDaylight, amount); }

// Wide gradients in few steps show bands; this scatters their edges.
vec3 Scattered(vec3 color)
{
    return color + (fract(52.9829189 * fract(dot(gl_FragCoord.xy, vec2(0.06711056, 0.00583715)))) - 0.5) / 255;
}

float Number(vec2 bytes) { return dot(bytes, vec2(65280, 255)) / 65535; }

// Meshes on the ground are larger than what they show. On a sheet the second coordinates name the picture.
bool IsInPicture(vec2 uv)
{
    if (!lookHasSecond)
        return uv == clamp(uv, 0, 1);
    vec4 low = texture(uSecond, vec3(vSecond, 0));
    vec4 high = texture(uSecond, vec3(vSecond + vec2(lookPixelSizeX, 0), 0));
    return uv.x >= Number(low.rg) && uv.y >= Number(low.ba) && uv.x <= Number(high.rg) && uv.y <= Number(high.ba);
}

void main()
{
    vec4 tint = vColor;
    float saturation = 1;
#ifdef ALPHA_GREYS
    if (lookOutline.w > 0.5)
    {
        saturation = tint.a;
        tint.a = 1;
    }
#endif

#if defined(TEXT)
    float distance = Picture(vUv).a;
    float body = Fade(lookBody.xy, distance) * lookMainColor.a;
    float outline = lookOutline.z * Fade(lookOutline.xy, distance) * lookOutlineColor.a * (1 - body);
    vec4 color = vec4(lookMainColor.rgb * tint.rgb * body + lookOutlineColor.rgb * outline, body + outline) * tint.a * lookBody.w;
    color *= vec4(lookColor.rgb * lookColor.a, lookColor.a);
#elif defined(SKY)
    vec4 color = Multiplied(mix(lookPrimary, lookSecondary, clamp(vUv.y, 0, 1)));
    color.rgb = Scattered(color.rgb);
#elif defined(SPRITE)
    bool lit = vSecond.x > 0.5;
    vec4 color = Picture(vUv) * Multiplied(vec4(tint.rgb, lit ? 1 : tint.a) * lookColor);
    color.rgb = InDaylight(color.rgb, lit ? tint.a : 0);
#elif defined(GROUND)
    vec2 uv = vUv * lookTiling;
    // The second coordinates tell how far back it lies. At the front the second colour shades it, at the back its details blur.
    vec4 color = mix(Picture(uv), MeanOfPicture(), smoothstep(0.4, 0.8, vSecond.y)) * Multiplied(lookColor);
    vec3 second = lookHasSecond ? texture(uSecond, vec3(uv, 0)).rgb * lookColor.rgb : color.rgb * vec3(0.8, 0.9, 0.75);
    color.rgb = mix(color.rgb, second, tint.a * (1 - vSecond.y)) * tint.rgb * mix(lookSecondary.rgb, vec3(1), smoothstep(0.1, 0.7, vSecond.y));
    color.rgb = InDaylight(color.rgb, 1);
#elif defined(DRAPED)
    if (!IsInPicture(vUv))
        discard;
    bool lit = lookLightFromAlpha > 0.5;
    vec4 color = Picture(vUv) * Multiplied((lit ? vec4(tint.rgb, 1) : tint * lookShadowColor) * lookColor);
    color.rgb = InDaylight(color.rgb, lit ? tint.a : 1);
#elif defined(GLOW)
    if (!IsInPicture(vUv))
        discard;
    // Light adds to what it falls on. By day it is hardly seen.
    vec4 color = vec4(Picture(vUv).rgb * tint.rgb * lookColor.rgb * tint.a * lookColor.a * mix(0.1, 0.75, clamp(worldGrey, 0, 1)), 0);
#elif defined(WATER)
    // At the front edge one band is the wet ground, the other the water, which comes and goes over it.
    float edge = abs(vSecond.x);
    vec4 color = Picture(vUv) * Multiplied(tint * lookColor);
    float reach = 0.8 + 0.12 * sin(worldTime * 1.3 + vUv.x * 9.0);
    if (vSecond.x < 0)
        color = vec4(color.rgb * 0.55, color.a) * 0.35 * (1 - smoothstep(0.85, 1.0, edge));
    else
    {
        float foam = smoothstep(reach - 0.16, reach - 0.06, edge);
        color = mix(color, vec4(color.a), foam * 0.8) * (1 - smoothstep(reach - 0.02, reach, edge));
    }
    color.rgb = InDaylight(color.rgb, 1);
#else
    vec4 color = Picture(vUv);
#ifdef DESATURATE
    color.rgb = Greyed(color.rgb, lookSaturation);
#endif
    color *= Multiplied(tint * lookColor);
#endif

#ifdef BAND
    if (vSecond.x < 0 || vSecond.y < 0)
        discard;
    color.rgb = InDaylight(color.rgb, 1);
#endif
#ifdef ALPHA_GREYS
    color.rgb = Greyed(color.rgb, saturation);
#endif
#ifdef CLIP
    color *= Clipped(vSecond);
#endif
    oColor = color;
}
)";
