/*
 * Links one GL program for each distinct list of defines and feeds it its uniforms. A program is
 * made when Use or MakeNext first asks for it, and stays in gPrograms at the index of the first
 * kind with those defines. Use binds a program and remembers it in gUsed; Set writes to that one,
 * so Use has to come first. Forget empties this state, after which programs are linked anew on
 * demand.
 */
#include "Engine/Graphics/ShaderProgram.h"

#include "Engine/Core/Log.h"
#include "Engine/Graphics/ShaderSource.h"
#include "Engine/Graphics/ShaderTable.h"
#include "Engine/Maths/Curve.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <sstream>
#include <string_view>

namespace
{
struct Program
{
    // 0 means not linked yet; GL gives no program that name.
    unsigned name = 0;
    // GL ignores writes to location -1, so a uniform that a kind's parts don't use needs no
    // special case.
    int viewProjection = -1;
    int look = -1;
    int world = -1;
    int daylight = -1;
};
std::vector<Program> gPrograms;
// Points into gPrograms, so it is worthless once that vector is cleared or moves its elements.
const Program* gUsed = nullptr;
size_t gMade = 0;                               // ahead

unsigned Compile(unsigned kind, const std::string& head, const char* source)
{
    const unsigned shader = glCreateShader(kind);
    // The head goes first, since GLSL wants #version before the rest of the source and the defines
    // before the parts they switch on.
    const char* parts[] = { head.c_str(), source };
    glShaderSource(shader, 2, parts, nullptr);
    glCompileShader(shader);
    int good = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
    if (!good)
    {
        char text[2000] = {};
        glGetShaderInfoLog(shader, sizeof(text) - 1, nullptr, text);
        LogError(std::string("A shader can't be compiled: ") + text);
    }
    return shader;
}

Program Link(const ShaderKind& kind)
{
    std::string head = "#version 330 core\n";
    std::istringstream defines(kind.defines);
    // Words are split at white space: "SPRITE CLIP" becomes two #define lines.
    for (std::string define; defines >> define;)
        head += "#define " + define + "\n";

    Program program{ .name = glCreateProgram() };
    for (const auto& [stage, source] : { std::pair(GL_VERTEX_SHADER, ShaderSource::kVertex), std::pair(GL_FRAGMENT_SHADER, ShaderSource::kFragment) })
    {
        const unsigned shader = Compile(static_cast<unsigned>(stage), head, source);
        glAttachShader(program.name, shader);
        // This only marks the shader: it lives on while it is attached to the program.
        glDeleteShader(shader);
    }
    glLinkProgram(program.name);
    program.viewProjection = glGetUniformLocation(program.name, "uViewProjection");
    program.look = glGetUniformLocation(program.name, "uLook");
    program.world = glGetUniformLocation(program.name, "uWorld");
    program.daylight = glGetUniformLocation(program.name, "uDaylight");
    // glUniform writes to the program in use, so it is bound before its samplers get their texture
    // units. It stays bound afterwards.
    glUseProgram(program.name);
    glUniform1i(glGetUniformLocation(program.name, "uPicture"), 0);
    glUniform1i(glGetUniformLocation(program.name, "uSecond"), 1);
    return program;
}

// From day to night: what colours are multiplied by. Golden, then violet, then moonlight, in which sand is still warm.
const Gradient kDaylight = { { 0, Color(1, 1, 1) }, { 0.45f, Color(1, 0.88f, 0.84f) }, { 0.7f, Color(0.9f, 0.77f, 0.86f) }, { 1, Color(0.69f, 0.68f, 0.83f) } };
}

// Shaders with equal parts share one.
static Program& ProgramOf(size_t number)
{
    const std::vector<ShaderKind>& kinds = ShaderTable::Kinds();
    // Compares the text, not the pointers. The search can't fail, as the kind at number matches
    // itself.
    const auto same = std::ranges::find(kinds, std::string_view(kinds[number].defines), &ShaderKind::defines);
    gPrograms.resize(kinds.size());
    Program& program = gPrograms[static_cast<size_t>(same - kinds.begin())];
    if (program.name == 0)
        program = Link(*same);
    return program;
}

void ShaderProgram::MakeNext()
{
    // A kind whose defines were linked before costs nothing here, but still uses up one call.
    if (gMade < ShaderTable::Kinds().size())
        ProgramOf(gMade++);
}

void ShaderProgram::Use(int shader, const float* viewProjection)
{
    static const int saturation = Shader::Property("_Saturation");
    static const int realTime = Shader::Property("_RealTime");
    const Program& program = ProgramOf(static_cast<size_t>(shader));
    gUsed = &program;
    glUseProgram(program.name);
    glUniformMatrix4fv(program.viewProjection, 1, GL_FALSE, viewProjection);
    // The shader reads these as worldGrey and worldTime.
    glUniform2f(program.world, Shader::GetGlobal(saturation), Shader::GetGlobal(realTime));
    const Color daylight = kDaylight.Evaluate(Shader::GetGlobal(saturation));
    glUniform3f(program.daylight, daylight.r, daylight.g, daylight.b);
}

// The slots are sent as vec4s lying one after another from values[0] on; the shader picks them
// from uLook by index.
void ShaderProgram::Set(const Look& look) { glUniform4fv(gUsed->look, Look::kSlots, &look.values[0].x); }

void ShaderProgram::Forget()
{
    // Nothing is deleted through GL, because the names went with the context.
    gPrograms.clear();
    gMade = 0;
    gUsed = nullptr;
}
