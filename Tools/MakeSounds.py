#!/usr/bin/env python3
"""Makes every sound of the game and the list of sound groups.

    Tools/MakeSounds.py              all sounds
    Tools/MakeSounds.py Sheep Farm   only groups whose names contain one of the words

Everything is computed from tones and noise, and comes out the same on every run.
A group is one line in one of the tables below; its variations are recipes, small
functions that get a random generator of their own and return samples.
"""
import json
import math
import multiprocessing
import os
import random
import sys
import wave
from array import array
from functools import lru_cache, partial
from itertools import accumulate
from operator import add, mul, sub

RATE = 22050
FOLDER = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "Assets", "Sounds")
TAU = 2 * math.pi


# ---------------------------------------------------------------- building blocks

def count(seconds):
    return int(seconds * RATE)


def curve(points, n):
    """n values on straight lines through (place, value), places from 0 to 1. One number is a flat line."""
    if not isinstance(points, (list, tuple)):
        return [points] * n
    out = []
    for (p, a), (q, b) in zip(points, points[1:]):
        steps = int(q * n) - len(out)
        if steps > 0:
            k = (b - a) / steps
            out.extend([a + k * i for i in range(steps)])
    out.extend([points[-1][1]] * (n - len(out)))
    return out


def table(harmonics):
    """One period of a wave, from the strengths of its harmonics."""
    size = 4096
    values = [sum(a * math.sin(TAU * h * i / size) for h, a in enumerate(harmonics, 1) if a) for i in range(size)]
    peak = max(map(abs, values))
    return [v / peak for v in values]


SINE = table([1])
SOFT = table([1, 0.25, 0.12, 0.05])
REED = table([1, 0.7, 0.8, 0.35, 0.45, 0.2, 0.2, 0.1, 0.08])


@lru_cache(maxsize=None)
def throat(harmonics):
    """The buzz of a sheep's throat. Few harmonics for high voices, or they'd fold back into the audible."""
    return table([1 / h ** 0.9 for h in range(1, harmonics + 1)])


def tone(seconds, pitch, loud=((0, 1), (1, 0)), shape=SINE, vibrato=(0, 0)):
    """A sounding wave; pitch in Hz and loudness are curves over its length."""
    n = count(seconds)
    pitches = curve(pitch, n)
    rate, depth = vibrato
    if depth:
        k = TAU * rate / RATE
        pitches = [f * (1 + depth * math.sin(k * i)) for i, f in enumerate(pitches)]
    k = len(shape) / RATE
    mask = len(shape) - 1
    wave_ = [shape[int(p * k) & mask] for p in accumulate(pitches)]
    return list(map(mul, wave_, curve(loud, n)))


def noise(r, seconds):
    return [2 * r.random() - 1 for _ in range(count(seconds))]


def low(x, hz):
    """Takes away what is above hz."""
    k = 1 - math.exp(-TAU * hz / RATE)
    y = 0.0
    out = []
    for v in x:
        y += k * (v - y)
        out.append(y)
    return out


def high(x, hz):
    return list(map(sub, x, low(x, hz)))


def band(x, hz, q=4):
    """Leaves what is around hz, which is a curve."""
    n = len(x)
    centres = curve(hz, n // 32 + 1)
    out = []
    x1 = x2 = y1 = y2 = 0.0
    for block, f in enumerate(centres):
        w = TAU * min(f, RATE * 0.45) / RATE
        alpha = math.sin(w) / (2 * q)
        a0 = 1 / (1 + alpha)
        b = alpha * a0
        a1 = 2 * math.cos(w) * a0
        a2 = (1 - alpha) * a0
        for v in x[block * 32:block * 32 + 32]:
            y = b * (v - x2) + a1 * y1 - a2 * y2
            x2, x1, y2, y1 = x1, v, y1, y
            out.append(y)
    return out


def fade(x, loud):
    return list(map(mul, x, curve(loud, len(x))))


def hiss(r, seconds, hz, q=1.5, loud=((0, 0), (0.1, 1), (1, 0))):
    """A breath of air around a pitch."""
    return fade([v * 2.5 for v in band(noise(r, seconds), hz, q)], loud)


def ring(hz, seconds, parts):
    """Something struck or plucked: parts are (times the pitch, strength, seconds until it has faded away)."""
    n = count(seconds)
    out = [0.0] * n
    for times, strength, length in parts:
        f = hz * times
        if f > RATE * 0.45:
            continue
        m = min(n, count(length * 1.1))
        decay = math.exp(-6 / (length * RATE))
        c1, c2 = 2 * decay * math.cos(TAU * f / RATE), decay * decay
        y1, y2 = 0.0, -strength * math.sin(TAU * f / RATE) / decay
        part = []
        for _ in range(m):
            y = c1 * y1 - c2 * y2
            y2, y1 = y1, y
            part.append(y)
        out[:m] = map(add, out, part)
    for i in range(min(n, 40)):
        out[i] *= i / 40        # a soft hammer
    return out


def put(*sounds):
    """Lays sounds over each other: (start in seconds, strength, samples)."""
    out = array("d", bytes(8 * max(count(at) + len(x) for at, _, x in sounds)))
    for at, strength, x in sounds:
        i = count(at)
        out[i:i + len(x)] = array("d", map(add, out[i:i + len(x)], [v * strength for v in x]))
    return out.tolist()


def room(x, amount=0.2, size=1.0, tail=0.5):
    """Echoes of the walls around."""
    x = x + [0.0] * count(tail)
    n = len(x)
    dull = low(x, 3500)
    wet = [0.0] * n
    for delay, back in ((0.0297, 0.76), (0.0371, 0.74), (0.0411, 0.72), (0.0437, 0.70)):
        d = count(delay * size)
        y = [0.0] * d + dull
        for i in range(d, n + d, d):
            y[i:i + d] = map(add, y[i:i + d], [v * back for v in y[i - d:i]][:len(y) - i])
        wet = list(map(add, wet, y[:n]))
    for delay in (0.005, 0.0017):
        d = count(delay)
        y = [0.0] * (n + d)
        padded = [0.0] * d + wet
        for i in range(d, n + d, d):
            now, before, last = padded[i:i + d], padded[i - d:i], y[i - d:i]
            y[i:i + len(now)] = [-0.6 * a + b + 0.6 * c for a, b, c in zip(now, before, last)]
        wet = y[d:]
    return [a + amount * 0.4 * b for a, b in zip(x, wet)]


def endless(x, overlap):
    """Joins the end to the beginning: the overlap is taken off the end and blended into the start."""
    m = count(overlap)
    n = len(x) - m
    start = [x[i] * math.sin(math.pi / 2 * i / m) + x[n + i] * math.cos(math.pi / 2 * i / m) for i in range(m)]
    return start + x[m:n]


# ---------------------------------------------------------------- voices of the sheep

# The three resonances of a mouth that says this
MOUTH = {
    "m": (260, 1000, 2200), "e": (540, 1750, 2500), "ae": (700, 1650, 2450), "a": (820, 1250, 2600),
    "o": (480, 850, 2400), "i": (310, 2250, 3000), "u": (330, 760, 2300),
}


class Voice:
    def __init__(self, name, pitch, mouth, shake):
        self.name = name        # group prefix and number
        self.pitch = pitch      # Hz
        self.mouth = mouth      # smaller head, higher resonances
        self.shake = shake      # bleats tremble this often a second


VOICES = {
    "BabyVocals_": [Voice("01", 430, 1.32, 9.5), Voice("02", 490, 1.42, 10.5)],
    "FemaleVocals_": [Voice("01", 262, 1.08, 8.2), Voice("02", 294, 1.14, 8.8), Voice("03", 236, 1.04, 7.6)],
    "MaleVocals_": [Voice("01", 158, 0.92, 7.4), Voice("02", 181, 0.97, 8.0), Voice("03", 139, 0.87, 6.8)],
}


def say(r, voice, seconds, pitch, mouth, loud, shake=0.6, steady=0.15, breath=0.06, rough=0.0):
    """A sheep's voice. Pitch is a curve of factors, mouth a list of (place, sound); the trembling sets in after 'steady'."""
    n = count(seconds)
    blocks = n // 32 + 1
    lift = 1 + r.uniform(-0.04, 0.04)
    tremble = voice.shake * r.uniform(0.92, 1.08)
    pitches = curve(pitch, blocks)
    louds = curve(loud, blocks + 1)
    formants = [curve([(p, MOUTH[s][i] * voice.mouth) for p, s in mouth], blocks) for i in range(3)]
    strengths = (1.0, 0.75, 0.45)
    out = []
    buzz = throat(int(min(40, 9500 / (voice.pitch * lift * max(pitches) * 1.05))))
    phase = growl = 0.0
    states = [[0.0, 0.0] for _ in range(3)]
    last = 0.0
    for b in range(blocks):
        t = b * 32 / RATE
        wobble = math.sin(TAU * tremble * t)
        depth = shake * min(1.0, max(0.0, (t - steady) / 0.08))
        f = voice.pitch * lift * pitches[b] * (1 + 0.045 * depth * wobble + 0.008 * math.sin(37 * t + 1))
        now = louds[b] * (1 - depth * (0.5 - 0.5 * wobble))
        step = (now - last) / 32
        source = []
        k = 4096 * f / RATE
        g = 0.5 * f / RATE
        m = min(32, n - b * 32)
        for _ in range(m):
            phase += k
            growl += g
            last += step
            v = buzz[int(phase) & 4095]
            if rough:
                v = v * (1 - rough * (growl % 1.0 > 0.5)) + rough * 0.25 * (r.random() - 0.5)
            source.append(last * (v + breath * (2 * r.random() - 1)))
        total = [0.15 * v for v in source]
        for i in range(3):
            w = TAU * min(formants[i][b], 9500) / RATE
            radius = math.exp(-math.pi * (70 + 45 * i) * voice.mouth / RATE)
            c1, c2 = 2 * radius * math.cos(w), radius * radius
            gain = strengths[i] * (1 - radius) * math.sqrt(1 - 2 * radius * math.cos(2 * w) + c2)
            y1, y2 = states[i]
            part = []
            for v in source:
                y = gain * v * 4 + c1 * y1 - c2 * y2
                y2, y1 = y1, y
                part.append(y)
            states[i] = [y1, y2]
            total = list(map(add, total, part))
        out.extend(total)
    if rough:
        out = [math.tanh(2.2 * v) for v in out]
    return out


BLEAT = [(0, "m"), (0.12, "e"), (0.3, "ae"), (0.85, "ae"), (1, "e")]
SWELL = [(0, 0), (0.08, 0.5), (0.2, 1), (0.75, 0.9), (1, 0)]

# word: seconds, pitch, mouth, loudness, further traits
WORDS = {
    "happy_short": (0.55, [(0, 0.95), (0.25, 1.16), (0.7, 1.2), (1, 1.05)], BLEAT, SWELL, dict(shake=0.7, steady=0.08)),
    "happy_long": (1.15, [(0, 0.95), (0.15, 1.2), (0.45, 1.08), (0.7, 1.26), (1, 1.1)], BLEAT, SWELL, dict(shake=0.75)),
    "sad_short": (0.65, [(0, 1.02), (0.2, 1.0), (1, 0.78)], [(0, "m"), (0.2, "e"), (0.8, "o"), (1, "u")],
                  [(0, 0), (0.15, 0.8), (0.5, 0.7), (1, 0)], dict(shake=0.4, breath=0.1)),
    "sad_long": (1.35, [(0, 1.0), (0.15, 1.06), (0.6, 0.86), (1, 0.72)], [(0, "m"), (0.15, "e"), (0.7, "o"), (1, "u")],
                 [(0, 0), (0.12, 0.8), (0.6, 0.7), (1, 0)], dict(shake=0.5, steady=0.3, breath=0.1)),
    "angry_short": (0.45, [(0, 0.9), (0.25, 1.12), (1, 0.82)], [(0, "e"), (0.2, "a"), (1, "ae")],
                    [(0, 0), (0.05, 1), (0.7, 1), (1, 0)], dict(shake=0.35, steady=0.05, rough=0.5)),
    "angry_long": (1.05, [(0, 0.85), (0.15, 1.12), (0.6, 1.0), (1, 0.76)], [(0, "e"), (0.15, "a"), (1, "ae")],
                   [(0, 0), (0.04, 1), (0.8, 1), (1, 0)], dict(shake=0.5, steady=0.15, rough=0.5)),
    "flying": (1.1, [(0, 1.0), (0.35, 1.7), (0.7, 1.85), (1, 1.5)], [(0, "u"), (0.2, "i"), (1, "i")],
               [(0, 0), (0.12, 1), (0.7, 0.9), (1, 0)], dict(shake=0.22, steady=0.35)),
    "jumpShort": (0.28, [(0, 0.95), (1, 1.55)], [(0, "u"), (0.5, "e"), (1, "e")], [(0, 0), (0.15, 1), (0.6, 0.8), (1, 0)], dict(shake=0)),
    "selected": (0.42, [(0, 0.95), (0.45, 0.98), (1, 1.38)], [(0, "m"), (0.25, "e"), (1, "ae")],
                 [(0, 0), (0.2, 0.9), (0.8, 0.9), (1, 0)], dict(shake=0.15)),
    "hurt": (0.38, [(0, 1.45), (0.3, 1.25), (1, 0.85)], [(0, "ae"), (0.5, "a"), (1, "o")], [(0, 0), (0.04, 1), (0.5, 0.7), (1, 0)],
             dict(shake=0.2, steady=0.1)),
    "love": (1.0, [(0, 0.9), (0.3, 1.1), (0.6, 0.98), (0.8, 1.14), (1, 1.02)], [(0, "m"), (0.35, "u"), (0.7, "e"), (1, "m")],
             [(0, 0), (0.2, 0.7), (0.8, 0.7), (1, 0)], dict(shake=0.25, breath=0.14)),
    "crying": (1.45, [(0, 1.2), (0.28, 1.0), (0.32, 1.22), (0.6, 0.98), (0.64, 1.2), (1, 0.8)], [(0, "e"), (0.3, "ae"), (0.6, "e"), (1, "o")],
               [(0, 0), (0.05, 1), (0.27, 0.5), (0.3, 0.05), (0.35, 1), (0.58, 0.5), (0.61, 0.05), (0.67, 0.9), (1, 0)], dict(shake=0.55, steady=0.05)),
    "yawning": (1.6, [(0, 0.95), (0.35, 1.3), (1, 0.7)], [(0, "o"), (0.35, "a"), (0.8, "o"), (1, "m")],
                [(0, 0), (0.3, 0.8), (0.6, 0.6), (1, 0)], dict(shake=0.05, breath=0.25)),
    "death": (1.6, [(0, 1.1), (0.3, 1.0), (1, 0.5)], [(0, "ae"), (0.5, "e"), (1, "u")], [(0, 0), (0.08, 0.9), (0.5, 0.6), (1, 0)],
              dict(shake=0.6, steady=0.2, breath=0.12)),
    "injection_scream": (0.85, [(0, 1.1), (0.15, 1.9), (0.7, 1.8), (1, 1.3)], [(0, "e"), (0.15, "i"), (0.6, "ae"), (1, "e")],
                         [(0, 0), (0.06, 1), (0.7, 0.9), (1, 0)], dict(shake=0.35, steady=0.25)),
}


def word(name, voice, r):
    seconds, pitch, mouth, loud, traits = WORDS[name]
    return say(r, voice, seconds * r.uniform(0.94, 1.06), pitch, mouth, loud, **traits)


def snore(voice, r):
    """In through the nose, out with a little whistle."""
    k = voice.mouth
    inward = say(r, voice, 0.95, [(0, 0.42), (1, 0.5)], [(0, "m"), (1, "o")], [(0, 0), (0.4, 0.7), (0.8, 0.6), (1, 0)],
                 shake=0.5, steady=0.05, breath=0.5)
    outward = hiss(r, 1.0, [(0, 900 * k), (1, 520 * k)], 1.2, [(0, 0), (0.25, 1), (1, 0)])
    whistle = tone(0.8, [(0, 900 * k), (0.3, 1050 * k), (1, 760 * k)], [(0, 0), (0.3, 1), (1, 0)])
    return put((0, 1, inward), (1.15, 0.22, outward), (1.25, 0.06, whistle))


# ---------------------------------------------------------------- small noises

def munch(r, bites, size, crisp):
    """Teeth in something green."""
    sounds = []
    at = 0.0
    for bite in range(bites):
        for _ in range(r.randint(5, 8)):
            grain = hiss(r, 0.03, r.uniform(1400, 3600) * crisp / size ** 0.5, 2.5, [(0, 1), (1, 0)])
            sounds.append((at + r.random() * 0.09, r.uniform(0.4, 1), grain))
        sounds.append((at + 0.02, 0.5 * size, tone(0.07, [(0, 170 / size), (1, 90 / size)])))
        at += r.uniform(0.24, 0.3) * (0.7 + 0.3 * size)
    return put(*sounds)


def drop(r, hz):
    return tone(0.05 + 25 / hz, [(0, hz), (0.3, hz * 1.1), (1, hz * 1.9)], [(0, 0), (0.06, 1), (1, 0)])


def slurp(r, gulps, size):
    sounds = []
    at = 0.0
    for _ in range(gulps):
        sounds.append((at, 0.35, hiss(r, 0.16, [(0, 700 / size), (1, 1900 / size)], 3, [(0, 0), (0.7, 1), (1, 0)])))
        for k in range(3):
            sounds.append((at + 0.02 + k * 0.045, 0.4, drop(r, r.uniform(500, 900) / size)))
        sounds.append((at + 0.19, 0.9, tone(0.09, [(0, 240 / size), (0.5, 420 / size), (1, 200 / size)])))
        at += r.uniform(0.33, 0.4)
    return put(*sounds)


def thud(r, hz=90, dirt=0.5, seconds=0.28):
    """A soft blow. Its upper half is for small loudspeakers, which leave out the rest."""
    return put((0, 0.7, tone(seconds, [(0, hz * 1.9), (0.15, hz), (1, hz * 0.6)], [(0, 0), (0.02, 1), (1, 0)])),
               (0, 0.7, tone(seconds * 0.6, [(0, hz * 4.2), (0.25, hz * 2.6), (1, hz * 1.9)], [(0, 0), (0.03, 1), (0.3, 0.5), (1, 0)])),
               (0, dirt, hiss(r, 0.12, [(0, 900), (1, 300)], 0.8, [(0, 1), (1, 0)])))


def crunch_snow(r, seconds, grains, loud=1.0):
    sounds = [(0, 0.12, hiss(r, seconds, 1300, 0.8, [(0, 0), (0.1, 1), (0.8, 0.8), (1, 0)]))]
    for _ in range(grains):
        sounds.append((r.random() * (seconds - 0.05), r.uniform(0.2, 0.8), hiss(r, 0.045, r.uniform(1200, 2800), 3, [(0, 0), (0.2, 1), (1, 0)])))
    return [v * loud for v in put(*sounds)]


def tumble(r, seconds, hz):
    """Wool rolling over grass: soft bumps that slow down."""
    sounds = [(0, 0.35, hiss(r, seconds, [(0, 900), (1, 450)], 0.9, [(0, 0), (0.1, 1), (1, 0)]))]
    at, gap = 0.0, 0.13
    while at < seconds - 0.3:
        sounds.append((at, 0.7 * (1 - at / seconds), thud(r, hz * r.uniform(0.9, 1.1), 0.3, 0.16)))
        at += gap
        gap *= 1.07
    return put(*sounds)


def boing(r, hz, seconds=0.5, spring=0.25):
    return put((0, 1, tone(seconds, [(0, hz), (0.12, hz * 1.7), (0.4, hz * 1.25), (1, hz * 1.45)], [(0, 0), (0.02, 1), (1, 0)], SOFT, (17, spring * 0.5))),
               (0, 0.4, thud(r, 80, 0.3, 0.12)))


BELL = ((1, 1, 1.2), (2.01, 0.45, 0.8), (3.02, 0.25, 0.5), (5.4, 0.12, 0.25))
GLASS = ((1, 1, 0.5), (2.32, 0.5, 0.35), (4.25, 0.35, 0.18), (6.6, 0.15, 0.08))
WOOD = ((1, 1, 0.13), (2.6, 0.45, 0.07), (4.9, 0.2, 0.04))
METAL = ((1, 1, 0.9), (1.51, 0.6, 0.7), (2.74, 0.5, 0.4), (4.1, 0.3, 0.25), (5.9, 0.2, 0.12))
STONE = ((1, 1, 0.06), (1.73, 0.7, 0.05), (3.1, 0.4, 0.03))


def sparkle(r, notes, gap=0.06, length=0.7, parts=BELL):
    return put(*[(i * gap, 1 - 0.03 * i, ring(hz_of(n), length, parts)) for i, n in enumerate(notes.split())])


def knock(r, hz, parts, dirt=0.15):
    return put((0, 1, ring(hz, max(p[2] for p in parts) * 1.1, parts)), (0, dirt, hiss(r, 0.02, 2500, 0.7, [(0, 1), (1, 0)])))


def pop(r, hz=500, seconds=0.09):
    return put((0, 1, tone(seconds, [(0, hz * 0.7), (1, hz * 2)], [(0, 0), (0.1, 1), (1, 0)])), (0, 0.25, hiss(r, 0.015, 3000, 0.7, [(0, 1), (1, 0)])))


def whoosh(r, seconds, start, peak, end, q=1.4):
    return hiss(r, seconds, [(0, start), (0.5, peak), (1, end)], q, [(0, 0), (0.45, 1), (1, 0)])


def rubber(r, hz, up=1.5):
    """A balloon skin being pulled."""
    n = 0.42 * r.uniform(0.9, 1.15)
    squeak = tone(n, [(0, hz), (0.5, hz * (1 + up) / 2 * r.uniform(0.95, 1.05)), (1, hz * up)], [(0, 0), (0.15, 0.8), (0.8, 1), (1, 0)], REED, (26, 0.03))
    return put((0, 0.7, low(squeak, 2600)), (0, 0.1, hiss(r, n, [(0, hz * 3), (1, hz * 3 * up)], 3)))


def thunder(r, seconds):
    crack = fade(high(noise(r, 0.4), 500), [(0, 0), (0.01, 1), (0.15, 0.35), (0.25, 0.6), (0.5, 0.15), (1, 0)])
    rumble = low(low(noise(r, seconds), 330), 480)
    rolls = [(0, 0), (0.03, 1)]
    for i in range(1, 9):
        rolls.append((i / 9, (1 - i / 9) * r.uniform(0.35, 1)))
    return put((0, 0.5, crack), (0.03, 4.5, fade(rumble, rolls + [(1, 0)])), (0, 0.8, tone(0.7, [(0, 95), (1, 38)])))


def crackle(r, seconds, sparks, hz=3000):
    sounds = [(0, 0.05, hiss(r, seconds, hz, 0.8, [(0, 1), (1, 1)]))]
    for _ in range(sparks):
        sounds.append((r.random() * (seconds - 0.03), r.random() ** 2, hiss(r, 0.012 + 0.01 * r.random(), r.uniform(0.4, 1.6) * hz, 1.5, [(0, 1), (1, 0)])))
    return put(*sounds)


def fire(r):
    seconds = 4.9
    glow = low(low(noise(r, seconds), 260), 500)
    flicker = [1.0 + 0.25 * math.sin(2.1 * i) * math.sin(5.3 * i + 1) for i in range(40)]
    glow = fade(glow, [(i / 39, v) for i, v in enumerate(flicker)])
    return endless(put((0, 2.4, glow), (0, 1, crackle(r, seconds, 75, 2300))), 0.4)


def rain(r):
    seconds = 4.5
    sounds = [(0, 0.7, high(low(low(noise(r, seconds), 2200), 2600), 500))]
    for _ in range(430):
        sounds.append((r.random() * (seconds - 0.08), 0.05 + 0.25 * r.random() ** 3, drop(r, r.uniform(900, 2600))))
    return endless(put(*sounds), 0.5)


def brook(r, seconds, hz, drops):
    sounds = [(0, 0.5, band(noise(r, seconds), 700, 0.7)), (0, 0.12, high(noise(r, seconds), 3500))]
    for _ in range(drops):
        sounds.append((r.random() * (seconds - 0.1), 0.1 + 0.35 * r.random() ** 2, drop(r, hz * r.uniform(0.6, 2.2))))
    return endless(put(*sounds), 0.5)


def pour(r, seconds, hz):
    sounds = [(0, 0.3, hiss(r, seconds, [(0, 1800), (1, 1300)], 0.8, [(0, 0), (0.12, 1), (0.8, 0.8), (1, 0)]))]
    for _ in range(int(seconds * 45)):
        p = r.random()
        sounds.append((p * (seconds - 0.09), 0.25 * r.random() + 0.1, drop(r, hz * r.uniform(0.7, 1.8) * (1 + 0.5 * p))))
    return put(*sounds)


def glow(r, seconds, notes, rise=True):
    """Light that can be heard."""
    sounds = []
    for i, n in enumerate(notes.split()):
        hz = hz_of(n)
        for spread in (0.997, 1.004):
            sounds.append((0.07 * i, 0.3, tone(seconds - 0.07 * i, hz * spread, [(0, 0), (0.35 if rise else 0.08, 1), (0.7, 0.8), (1, 0)], SOFT)))
    for _ in range(int(seconds * 9)):
        sounds.append((r.random() * (seconds - 0.4), 0.10, ring(hz_of(r.choice(notes.split())) * r.choice((2, 4)), 0.4, BELL)))
    return room(put(*sounds), 0.3, 1.2, 0.4)


def scissors(r):
    sounds = []
    for i in range(4):
        at = i * 0.27 + r.uniform(0, 0.02)
        sounds.append((at, 0.5, hiss(r, 0.11, [(0, 3800), (1, 6500)], 4, [(0, 0), (0.8, 1), (1, 0)])))
        sounds.append((at + 0.1, 0.6, ring(3100 * r.uniform(0.96, 1.04), 0.09, METAL[:3])))
    return put(*sounds)


def steam(r, seconds):
    return put((0, 1, tone(seconds, [(0, 1240), (0.08, 1480), (0.85, 1480), (1, 1180)], [(0, 0), (0.1, 1), (0.8, 0.9), (1, 0)], SOFT)),
               (0, 0.7, tone(seconds, [(0, 980), (0.08, 1175), (0.85, 1175), (1, 930)], [(0, 0), (0.1, 1), (0.8, 0.9), (1, 0)], SOFT)),
               (0, 0.12, hiss(r, seconds, 3000, 0.8)))


def train_whistle(r):
    return room(put((0, 1, steam(r, 0.3)), (0.42, 1, steam(r, 0.9))), 0.35, 1.4, 0.6)


def whistle_tune(r, notes):
    """Somebody whistling to himself: note:seconds."""
    sounds = []
    at = 0.0
    for step in notes.split():
        name, seconds = step.split(":")
        seconds = float(seconds)
        if name != "-":
            hz = hz_of(name)
            sounds.append((at, 0.8, tone(seconds, [(0, hz * 0.94), (0.15, hz), (1, hz)], [(0, 0), (0.12, 1), (0.8, 0.9), (1, 0)], SINE, (6, 0.012))))
            sounds.append((at, 0.05, hiss(r, seconds, hz, 6)))
        at += seconds
    return put(*sounds)


def sniff(r, breaths):
    sounds = []
    at = 0.0
    for length in breaths:
        sounds.append((at, 1, hiss(r, length, [(0, 1100), (1, 2400)], 1.8, [(0, 0), (0.7, 1), (1, 0)])))
        at += length + r.uniform(0.06, 0.1)
    return put(*sounds)


def sneeze(r):
    voice = VOICES["FemaleVocals_"][1]
    return put((0, 0.5, say(r, voice, 0.35, [(0, 1), (1, 1.4)], [(0, "a"), (1, "a")], [(0, 0), (0.9, 0.8), (1, 0)], shake=0, breath=0.6)),
               (0.45, 1, say(r, voice, 0.28, [(0, 1.7), (1, 0.8)], [(0, "i"), (1, "u")], [(0, 0), (0.05, 1), (1, 0)], shake=0, breath=0.8)),
               (0.44, 0.9, hiss(r, 0.3, [(0, 5200), (1, 2000)], 0.8, [(0, 0), (0.05, 1), (1, 0)])))


def snort(r):
    return put((0, 1, hiss(r, 0.32, [(0, 420), (0.3, 700), (1, 350)], 1.2, [(0, 0), (0.08, 1), (0.5, 0.7), (1, 0)])),
               (0, 0.4, tone(0.3, [(0, 74), (1, 58)], [(0, 0), (0.1, 1), (1, 0)], REED)))


def grow(r, start, end, seconds=0.6):
    """Something fluffs up."""
    return put((0, 0.8, tone(seconds, [(0, start), (0.7, end), (1, end * 1.04)], [(0, 0), (0.2, 0.8), (0.7, 1), (1, 0)], SOFT, (13, 0.03))),
               (0, 0.35, hiss(r, seconds, [(0, 600), (0.7, 2200), (1, 900)], 1.2, [(0, 0), (0.7, 1), (1, 0)])),
               (seconds * 0.72, 0.5, pop(r, end)))


def gallop(r, hits, gap, make):
    return put(*[(i * gap + r.uniform(0, 0.012), r.uniform(0.8, 1), make()) for i in range(hits)])


def hammering(r):
    saw = [(0.0 + i * 0.16, 0.35, hiss(r, 0.14, [(0, 1200), (1, 2400)] if i % 2 else [(0, 2400), (1, 1200)], 2.5)) for i in range(4)]
    nails = [(0.75 + i * 0.19, 1, knock(r, 620 * r.uniform(0.95, 1.05), WOOD)) for i in range(3)]
    return put(*saw, *nails, (1.32, 0.35, sparkle(r, "C6 G6", 0.05, 0.4)))


def clatter(r, hz, parts, pieces, seconds=0.7):
    return put(*[(seconds * (i / pieces) ** 1.5, 1 - 0.8 * i / pieces, knock(r, hz * r.uniform(0.7, 1.5), parts)) for i in range(pieces)])


# ---------------------------------------------------------------- animals and places

def bird(r, hz, notes):
    """notes: (start, seconds, from, to), the pitches as factors."""
    return put(*[(at, 0.9, tone(length, [(0, hz * a), (1, hz * b)], [(0, 0), (0.2, 1), (0.7, 0.8), (1, 0)])) for at, length, a, b in notes])


def songbird(r):
    hz = r.uniform(2600, 3600)
    notes, at = [], 0.0
    for _ in range(r.randint(2, 3)):
        shape = r.choice(((0.07, 1, 1.3), (0.11, 1.35, 1), (0.05, 1.1, 1.15)))
        for _ in range(r.randint(2, 4)):
            notes.append((at, shape[0], shape[1] * r.uniform(0.98, 1.02), shape[2]))
            at += shape[0] + 0.045
        at += r.uniform(0.1, 0.2)
    return room(bird(r, hz, notes), 0.25, 1.3, 0.4)


def cuckoo(r):
    call = [(0, 0.20, 1, 0.99), (0.36, 0.28, 0.8, 0.795)]
    return room(bird(r, 660, call + [(a + 1.1, b, c, d) for a, b, c, d in call]), 0.45, 1.5, 0.5)


def owl(r, hz=370):
    hoots = [(0, 0.32, 1, 0.97), (0.62, 0.14, 0.97, 1), (0.82, 0.14, 1, 0.98), (1.02, 0.45, 1.02, 0.93)]
    return room(put(*[(at, 1, tone(n, [(0, hz * a * 0.94), (0.3, hz * a), (1, hz * b)], [(0, 0), (0.25, 1), (1, 0)], SOFT, (5, 0.01))) for at, n, a, b in hoots]), 0.4, 1.5, 0.5)


def frog(r):
    croak = lambda hz: put(*[(i * 0.022, 1 - i * 0.06, ring(hz, 0.05, ((1, 1, 0.04), (2.1, 0.6, 0.03), (3.3, 0.3, 0.02)))) for i in range(9)])
    return room(put((0, 1, croak(620)), (0.34, 0.9, croak(600)), (0.95, 0.8, croak(640))), 0.2, 1, 0.3)


def gull(r):
    cries, at = [], 0.0
    for i in range(r.randint(3, 4)):
        n = r.uniform(0.22, 0.34)
        cries.append((at, 1 - 0.12 * i, tone(n, [(0, 980), (0.25, 1420), (1, 900)], [(0, 0), (0.2, 1), (0.6, 0.7), (1, 0)], REED, (30, 0.02))))
        at += n + 0.07
    return room(low(put(*cries), 3800), 0.35, 1.5, 0.5)


def ship_bell(r):
    stroke = ring(780, 1.6, ((1, 1, 1.6), (1.5, 0.4, 1.2), (2.0, 0.5, 1.0), (2.76, 0.4, 0.6), (5.4, 0.2, 0.2)))
    return room(put((0, 1, stroke), (0.32, 0.9, stroke)), 0.35, 1.5, 0.4)


def creak(r, hz=110, seconds=1.3):
    """Old planks and ropes: many tiny jerks."""
    sounds, at = [], 0.0
    while at < seconds:
        p = at / seconds
        sounds.append((at, 0.4 + 0.6 * math.sin(math.pi * p), ring(hz * 5 * (1 + 0.3 * p), 0.03, ((1, 1, 0.02), (2.2, 0.6, 0.015)))))
        at += 1 / (hz * (0.35 + 0.5 * math.sin(math.pi * p)) * r.uniform(0.85, 1.15))
    return room(put(*sounds), 0.3, 1.2, 0.4)


def hawk(r):
    return room(low(tone(1.1, [(0, 1900), (0.12, 2700), (1, 1700)], [(0, 0), (0.08, 1), (0.5, 0.7), (1, 0)], REED, (40, 0.015)), 5000), 0.5, 1.6, 0.7)


def coyote(r):
    return room(tone(1.9, [(0, 380), (0.25, 760), (0.7, 720), (1, 430)], [(0, 0), (0.2, 0.8), (0.7, 0.8), (1, 0)], SOFT, (5.5, 0.015)), 0.55, 1.7, 0.7)


def sleigh(r, bars=8, gap=0.24):
    shake = lambda: put(*[(r.random() * 0.03, 0.5, ring(r.uniform(3600, 5600), 0.25, ((1, 1, 0.22), (1.41, 0.6, 0.15)))) for _ in range(6)])
    return room(put(*[(i * gap, 0.7 if i % 2 else 1, shake()) for i in range(bars)]), 0.25, 1, 0.3)


def swell(values, n):
    """A slow loudness that ends as it began."""
    return curve([(i / len(values), v) for i, v in enumerate(values)] + [(1, values[0])], n)


def wind(r, seconds, hz, values, q=0.8, overlap=1.2):
    """Air that changes its pitch a little with its strength."""
    pitches = [(i / len(values), hz * (0.85 + 0.3 * v)) for i, v in enumerate(values)] + [(1, hz * (0.85 + 0.3 * values[0]))]
    x = endless(band(low(noise(r, seconds + overlap), 1.5 * hz), pitches, q), overlap)
    return list(map(mul, x, swell(values, len(x))))


def crickets(r, seconds, hz, strength):
    """Chirps of three pulses that fit the loop a whole number of times."""
    sounds = []
    for voice, chirps, shift in ((1.0, 11, 0.0), (1.06, 9, 0.3)):
        gap = seconds / chirps
        pulse = tone(0.032, hz * voice, [(0, 0), (0.3, 1), (1, 0)])
        for i in range(chirps):
            for k in range(3):
                at = (i * gap + shift + k * 0.052) % seconds
                if at < seconds - 0.04:
                    sounds.append((at, strength * (0.7 if voice > 1 else 1), pulse))
    return put(*sounds)


def surf(r, seconds, waves, bright):
    """Waves that come up the beach and run back."""
    base = endless(low(noise(r, seconds + 1.2), 500), 1.2)
    foam = endless(high(low(noise(r, seconds + 1.2), bright), 700), 1.2)
    n = len(base)
    ups = [0.5 - 0.5 * math.cos(TAU * waves * i / n - 0.9 * math.sin(TAU * waves * i / n)) for i in range(n)]
    return [0.9 * a * (0.35 + u) + 0.5 * b * u * u for a, b, u in zip(base, foam, ups)]


def place(base, *more):
    """A loop with quieter things strewn over it."""
    n = len(base) / RATE
    return put((0, 1, base), *[(at, strength, x) for at, strength, x in more if at + len(x) / RATE < n])[:len(base)]


AMBIENCE_SECONDS = 7.5


def farm_day(r):
    air = wind(r, AMBIENCE_SECONDS, 420, (0.6, 0.9, 0.7, 1, 0.6, 0.8))
    leaves = wind(r, AMBIENCE_SECONDS, 2400, (0.05, 0.2, 0.08, 0.25, 0.05, 0.1))
    return place(list(map(add, air, leaves)), (0.9, 0.08, songbird(r)), (3.3, 0.05, songbird(r)), (5.4, 0.07, songbird(r)))


def farm_night(r):
    return place(wind(r, AMBIENCE_SECONDS, 300, (0.5, 0.7, 0.5, 0.6)), (0, 1, crickets(r, AMBIENCE_SECONDS, 4300, 0.07)))


def pirate_day(r):
    return surf(r, AMBIENCE_SECONDS, 2, 4500)


def west_day(r):
    air = wind(r, AMBIENCE_SECONDS, 560, (0.4, 0.9, 0.6, 1, 0.5), 1.6)
    sand = wind(r, AMBIENCE_SECONDS, 3500, (0.03, 0.15, 0.05, 0.2, 0.06))
    return list(map(add, air, sand))


def winter_day(r):
    air = wind(r, AMBIENCE_SECONDS, 700, (0.5, 0.8, 0.6, 0.9), 0.7)
    flute = wind(r, AMBIENCE_SECONDS, 1250, (0.1, 0.5, 0.2, 0.6, 0.1), 14)
    return [a + 2 * b for a, b in zip(air, flute)]


# ---------------------------------------------------------------- music

STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def midi(name):
    """"C5" or "G#4" as a number of semitones."""
    step = STEPS[name[0]] + (1 if "#" in name else -1 if "b" in name else 0)
    return step + 12 * (int(name[-1]) + 1)


def hertz(number):
    return 440 * 2 ** ((number - 69) / 12)


def hz_of(name):
    return hertz(midi(name))


@lru_cache(maxsize=None)
def played(instrument, number, seconds):
    """One note of an instrument."""
    hz = hertz(number)
    if instrument == "guitar":
        k = (440 / hz) ** 0.5
        parts = [(h, (0.9 / h ** 1.1) * abs(math.sin(math.pi * h * 0.21)), 1.9 * k / h ** 0.6) for h in range(1, 10)]
        return ring(hz, 1.6, parts)
    if instrument == "musicbox":
        return ring(hz, 1.6, ((1, 1, 1.7), (2.0, 0.18, 0.9), (4.02, 0.25, 0.4), (6.7, 0.08, 0.12)))
    if instrument == "bass":
        return ring(hz, 1.3, ((1, 1, 1.3), (2, 0.5, 0.8), (3, 0.2, 0.4), (4, 0.08, 0.25)))
    if instrument == "marimba":
        return ring(hz, 0.8, ((1, 1, 0.7), (3.93, 0.25, 0.2), (9.5, 0.06, 0.05)))
    if instrument == "pad":
        soft = [(0, 0), (0.25, 1), (0.75, 0.9), (1, 0)]
        return put(*[(0, 0.5, tone(seconds, hz * d, soft, SOFT)) for d in (0.9965, 1.0035)])
    attack = min(0.3, 0.045 / seconds)
    held = [(0, 0), (attack, 1), (max(attack, 1 - 0.09 / seconds), 0.75), (1, 0)]
    if instrument == "whistle":
        return tone(seconds, [(0, hz * 0.97), (attack, hz), (1, hz)], held, SINE, (5.5, 0.007))
    if instrument == "flute":
        air = fade(band(noise(random.Random(number), seconds), hz * 2, 5), held)
        return put((0, 1, tone(seconds, hz, held, SOFT, (5, 0.005))), (0, 0.12, air))
    if instrument == "concertina":
        return low(put((0, 0.5, tone(seconds, hz * 0.998, held, REED)), (0, 0.5, tone(seconds, hz * 1.003, held, REED))), 2600)
    raise ValueError(instrument)


# Instruments that carry the melody, made equally loud
LEAD = {"whistle": 0.42, "flute": 0.44, "musicbox": 0.58, "concertina": 1.05}

CHORDS = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 10)}


def chord(name, key):
    """"Am" as a bass note and four notes close together, all in the range where they sound full."""
    root = name[:2] if name[1:2] in ("#", "b") else name[0]
    base = midi(root + "3") + key
    notes = sorted((base + k - 52) % 12 + 52 for k in CHORDS[name[len(root):]])
    return (base - 38) % 12 + 38, notes + [notes[0] + 12]


class Tune:
    """beats: in a bar; picks: which chord note the accompaniment plucks on each half beat (None: rest)."""
    def __init__(self, beats, picks, chords, melody):
        self.beats = beats
        self.picks = picks
        self.chords = chords.split()
        self.melody = melody


JINGLE = Tune(3, (0, 2, 3, 2, 1, 2), "F G C", "A5:1 C6:1 A5:1 B5:1 G5:.5 B5:.5 D6:1 C6:3")
MENU = Tune(4, (0, 2, 3, 2, 1, 2, 3, 2),
            "C Am F G C Am F C F C Dm G",
            """E5:1 G5:.5 E5:.5 C5:2  E5:1 A5:.5 G5:.5 E5:2  F5:1 A5:.5 F5:.5 D5:1 C5:1  D5:1.5 E5:.5 D5:2
               E5:1 G5:.5 E5:.5 C5:2  E5:1 A5:.5 B5:.5 C6:2  A5:1 G5:.5 F5:.5 E5:1 D5:1  C5:2 -:2
               A5:1 C6:1 A5:1 F5:1  G5:1.5 E5:.5 G5:2  F5:1 A5:1 G5:.5 F5:.5 E5:1  D5:1 G5:1 B4:1 D5:1""")
FARM = Tune(3, (0, 2, 3, 2, 1, 2),
            "C C F C Am Am Dm G C C F C F G C C",
            """G5:2 E5:1 G5:2 E5:1 A5:1 G5:1 F5:1 E5:3 C5:1 E5:1 A5:1 G5:2 E5:1 F5:1 E5:1 D5:1 D5:3
               G5:2 E5:1 G5:2 E5:1 A5:1 B5:1 C6:1 G5:3 A5:1 G5:1 F5:1 D5:1 E5:1 B4:1 C5:3 -:3""")
PIRATE = Tune(3, (0, None, 2, 1, 3, 2),
              "Am Am G Am C G Am E Am Am G Am F G Am Am",
              """A4:1 C5:.5 E5:1 C5:.5 D5:.5 C5:.5 A4:.5 A4:1.5 B4:1 D5:.5 G5:1 D5:.5 C5:.5 B4:.5 A4:.5 A4:1.5
                 E5:1 G5:.5 G5:1 E5:.5 D5:1 B4:.5 D5:1 B4:.5 C5:.5 D5:.5 C5:.5 A4:1.5 G#4:1.5 B4:1.5
                 A4:1 C5:.5 E5:1 C5:.5 D5:.5 C5:.5 A4:.5 A4:1.5 B4:1 D5:.5 G5:1 D5:.5 C5:.5 B4:.5 A4:.5 A4:1.5
                 F5:1 E5:.5 C5:1 A4:.5 D5:1 B4:.5 G4:1 B4:.5 A4:3 -:3""")
WEST = Tune(4, (0, None, 2, 3, 1, None, 2, 3),
            "Am C G Am Am C G Am F C G Am",
            """A4:1.5 C5:.5 D5:1 E5:1 G5:1 E5:1 D5:.5 C5:.5 D5:1 B4:1 D5:1 G4:1 B4:1 A4:3 -:1
               A4:1.5 C5:.5 D5:1 E5:1 G5:1 A5:1 G5:.5 E5:.5 D5:1 B4:1 G4:1 A4:.5 B4:.5 D5:1 A4:3 -:1
               F5:2 C5:1 F5:1 E5:2 C5:1 G4:1 B4:1 D5:1 B4:.5 A4:.5 G4:1 A4:4""")
WINTER = Tune(3, (0, 2, 3, 2, 1, 2),
              "C Em F G C Em F G Am Em F C Dm G C C",
              """C6:1 G5:1 E5:1 B5:1 G5:1 E5:1 A5:1 F5:1 C5:1 D5:1 G5:1 B5:1 C6:1 E6:1 C6:1 B5:2 G5:1 A5:1 C6:1 A5:1 G5:3
                 E5:1 A5:1 C6:1 B5:2 G5:1 A5:1 G5:1 F5:1 E5:3 F5:1 A5:1 D6:1 B5:1 G5:1 D5:1 C5:3 -:3""")


def music(tune, r, bpm, key, lead, pluck, bars=None, lead_octave=0, drum=None, pad=0.10, picks=0.34, sparse=False, endless_=False):
    """Plays a tune; bars names the part of it, key shifts it in semitones."""
    first, last = bars or (0, len(tune.chords))
    beat = 60 / bpm
    start = last_beat = first * tune.beats
    length = (last - first) * tune.beats * beat
    sounds = []
    played_so_far = 0.0
    for step in tune.melody.split():
        name, beats = step.split(":")
        beats = float(beats)
        at = played_so_far - start
        played_so_far += beats
        if name == "-" or at < 0 or at >= (last - first) * tune.beats:
            continue
        seconds = round(beats * beat * 0.96, 3)
        human = r.uniform(0, 0.012)
        sounds.append((at * beat + human, LEAD[lead] * r.uniform(0.9, 1.08), played(lead, midi(name) + key + 12 * lead_octave, seconds)))
    for bar, name in enumerate(tune.chords[first:last]):
        at = bar * tune.beats * beat
        root, notes = chord(name, key)
        ending = bar == last - first - 1 and not endless_
        sounds.append((at, 0.5, played("bass", root, 0)))
        if tune.beats == 4 and not sparse and not ending:
            sounds.append((at + 2 * beat, 0.36, played("bass", root + 7 if root < 45 else root - 5, 0)))
        for n in notes[:3]:
            sounds.append((at, pad, played("pad", n, round(tune.beats * beat * 1.15, 3))))
        if ending:
            for i, n in enumerate(notes):
                sounds.append((at + i * 0.07, picks, played(pluck, n, 0)))
            continue
        for i, pick in enumerate(tune.picks):
            if pick is None or (sparse and i % 2):
                continue
            sounds.append((at + i * beat / 2 + r.uniform(0, 0.01), picks * r.uniform(0.8, 1) * (1 if i == 0 else 0.8), played(pluck, notes[pick], 0)))
        if drum:
            sounds.extend((at + i * beat, strength, x) for i, strength, x in drum(r, tune.beats))
    x = put(*sounds)
    if endless_:
        n = count(length)
        x = x[:n] + x[n:] + [0.0] * max(0, 2 * n - len(x))
        wrapped = list(map(add, x[:n], x[n:2 * n]))
        return [v for v in low(room(wrapped + wrapped, 0.22, 1.2, 0), 7500)[n:2 * n]]
    return low(room(x, 0.22 if not sparse else 0.32, 1.3, 1.2), 7500)


def shaker(r, beats):
    return [(i / 2, 0.05 if i % 2 else 0.03, high(hiss(r, 0.05, 6000, 0.8, [(0, 0), (0.3, 1), (1, 0)]), 3000)) for i in range(2 * beats)]


def hooves(r, beats):
    block = lambda hz: ring(hz, 0.09, WOOD)
    return [(i + shift, 0.09, block(hz)) for i in range(beats) for shift, hz in ((0, 820), (0.66, 1010))]


def stamp(r, beats):
    return [(0, 0.35, thud(r, 70, 0.2, 0.2)), (1.5, 0.08, knock(r, 700, WOOD))]


def bells(r, beats):
    return [(i, 0.035, put(*[(0, 0.5, ring(hz, 0.2, ((1, 1, 0.18),))) for hz in (4200, 4710, 5300)])) for i in range(beats)]


# ---------------------------------------------------------------- the groups

GROUPS = {}


def group(name, bus="Sound", volume=1.0, loop=False, loud=0.2, **variations):
    """loud: how loud the loudest moment is made, so that groups stand well beside each other."""
    GROUPS[name] = dict(bus=bus, volume=volume, loop=loop, loud=loud, variations=variations)


def same(sound, pitch=1):
    """A variation that plays the file of another one ("Group/variation"), perhaps slower and lower."""
    return sound, pitch


def several(name, n, recipe, prefix=None, **options):
    """n variations of the same recipe."""
    prefix = prefix or "sfx_" + name.lower()
    group(name, **options, **{f"{prefix}_{i + 1}": recipe for i in range(n)})


def voices():
    for prefix, list_ in VOICES.items():
        who = prefix.split("Vocals")[0].lower()
        for voice in list_:
            for name in WORDS:
                if name in ("death", "injection_scream") or (name == "yawning" and who != "baby"):
                    continue
                n = 2 if name == "happy_short" else 1
                quiet = 0.6 if name in ("love", "yawning") else 0.8
                several(f"{prefix}{name}_{voice.name}", n, partial(word, name, voice), f"sfx_{who}_{name}_{voice.name}".lower(), volume=quiet)
        snoring = {"baby": same("MaleVocals_sleeping/sfx_male_sleeping_1", 1.6), "female": same("MaleVocals_sleeping/sfx_male_sleeping_1", 1.2),
                   "male": partial(snore, list_[0])}[who]
        several(prefix + "sleeping", 1, snoring, f"sfx_{who}_sleeping", volume=0.35)
        several(prefix + "death", 1, partial(word, "death", list_[0]), f"sfx_{who}_death", volume=0.8)
        if who != "baby":
            several(prefix + "injection_scream", 1, partial(word, "injection_scream", list_[0]), f"sfx_{who}_injection_scream", volume=0.8)
    group("AdultVocals_yawn", volume=0.6, sfx_yawn_1=partial(word, "yawning", VOICES["FemaleVocals_"][0]),
          sfx_yawn_2=partial(word, "yawning", VOICES["MaleVocals_"][1]))


def sheep_noises():
    several("HitGround", 3, lambda r: thud(r, r.uniform(80, 100)), volume=0.8)
    several("SnowLanding", 2, lambda r: put((0, 0.6, thud(r, 75, 0.2)), (0, 1, crunch_snow(r, 0.4, 14))), volume=0.7)
    several("SheepRolling", 1, lambda r: tumble(r, 1.8, 85), volume=0.6)
    several("RollingSnow", 1, lambda r: put((0, 0.5, tumble(r, 1.8, 70)), (0, 0.8, crunch_snow(r, 1.7, 45))), volume=0.6)
    several("SheepRollingImpact", 2, lambda r: put((0, 1, thud(r, 70, 0.7)), (0.02, 0.5, boing(r, 150, 0.35))), volume=0.8)
    several("HitOtherSheep", 2, lambda r: put((0, 0.8, thud(r, 85, 0.5)), (0.02, 0.6, boing(r, 210 * r.uniform(0.9, 1.1), 0.4))), volume=0.8)
    several("SheepEating_Grass", 3, lambda r: munch(r, 5, 1, 1), "sfx_eat", volume=0.5)
    several("SheepEating_Flower", 2, lambda r: munch(r, 4, 0.9, 0.7), "sfx_eat_flower", volume=0.5)
    group("BabyEating_Grass", volume=0.45, **{f"sfx_baby_eat_{i}": same(f"SheepEating_Grass/sfx_eat_{i}", 1.25) for i in (1, 2, 3)})
    several("SheepDrinking", 2, lambda r: slurp(r, 4, 1), "sfx_drink", volume=0.5)
    group("BabyDrinking", volume=0.45, **{f"sfx_baby_drink_{i}": same(f"SheepDrinking/sfx_drink_{i}", 1.25) for i in (1, 2)})
    several("SheepStartSleeping", 1, lambda r: put((0, 0.7, hiss(r, 0.7, [(0, 1300), (1, 400)], 1)), (0.25, 0.6, thud(r, 65, 0.3))), volume=0.5)
    several("SheepStopSleeping", 1, lambda r: put((0, 0.6, hiss(r, 0.35, [(0, 500), (1, 1600)], 1)), (0.2, 0.5, tone(0.2, [(0, 220), (1, 420)], shape=SOFT))), volume=0.5)
    group("SheepGrowing", volume=0.7,
          sfx_baby_grow_up=lambda r: put((0, 0.7, grow(r, 260, 620, 0.9)), (0.7, 0.6, sparkle(r, "C5 E5 G5 C6", 0.07, 0.9))),
          **{f"sfx_growing_wool_phase_{i}": partial(lambda k, r: grow(r, 170 + 40 * k, 330 + 70 * k), i) for i in range(1, 6)})
    several("SheepGrowing_Between", 2, lambda r: put((0, 0.6, grow(r, 220, 300, 0.3))), volume=0.45)
    group("SheepPullTailDefault", volume=0.5,
          **{f"sfx_rolling_tail_draw_rubber_var{i}": partial(lambda k, r: rubber(r, 190 + 26 * k), i) for i in range(1, 5)})
    several("SheepPullTailShorten", 1, lambda r: rubber(r, 330, 0.6), volume=0.5)
    several("SheepPullTailExtend", 1, lambda r: rubber(r, 260, 1.8), volume=0.5)
    several("SheepTailSnapBack", 2, lambda r: put((0, 0.7, hiss(r, 0.04, 2600, 1, [(0, 1), (1, 0)])), (0.01, 1, boing(r, 300, 0.45, 0.5))), volume=0.7)
    several("SheepShocked", 1, lambda r: put((0, 0.8, crackle(r, 0.8, 90, 3600)), (0, 0.5, tone(0.75, [(0, 95), (0.5, 140), (1, 90)], [(0, 1), (0.8, 0.8), (1, 0)], REED, (31, 0.25)))), volume=0.7)
    group("SheepWhistling", volume=0.4,
          sfx_whistle_1=lambda r: whistle_tune(r, "G5:.25 C6:.25 E6:.4 -:.05 D6:.2 C6:.2 D6:.25 G5:.5"),
          sfx_whistle_2=lambda r: whistle_tune(r, "E6:.2 D6:.2 C6:.35 -:.05 A5:.2 C6:.2 G5:.6"))
    several("SheepHappyStarJump", 1, lambda r: put((0, 0.6, boing(r, 260, 0.45)), (0.3, 0.8, sparkle(r, "G5 C6 E6 G6", 0.07, 0.9))), volume=0.7)
    group("SheepSniff", volume=0.45, sfx_sniff_long=lambda r: sniff(r, (0.2, 0.18, 0.16, 0.3, 0.2, 0.35)), sfx_sniff_short=lambda r: sniff(r, (0.18, 0.16, 0.28)))
    several("SheepSneeze", 1, sneeze, volume=0.7)
    several("SheepSnort", 2, snort, volume=0.6)
    several("FountainDrinkAdult", 1, lambda r: put((0, 1, slurp(r, 6, 1)), (0.9, 0.25, sparkle(r, "E5 G5 B5 E6", 0.2, 1))), volume=0.6)
    several("FountainDrinkBaby", 1, same("FountainDrinkAdult/sfx_fountaindrinkadult_1", 1.25), volume=0.6)
    several("FountainGrow", 1, lambda r: put((0, 0.8, grow(r, 200, 640, 1.0)), (0.5, 0.5, sparkle(r, "C5 G5 C6 E6 G6", 0.08, 0.9))), volume=0.7)
    several("FountainShrink", 1, lambda r: put((0, 0.8, grow(r, 640, 240, 1.0)), (0.5, 0.5, sparkle(r, "G6 E6 C6 G5 C5", 0.08, 0.9))), volume=0.7)


def care():
    several("ShopItemApple", 1, lambda r: munch(r, 4, 0.95, 1.5), volume=0.6)
    several("ShopItemWaterBucket", 1, lambda r: put((0, 0.4, knock(r, 420, METAL)), (0.3, 1, slurp(r, 5, 1.05))), volume=0.6)
    several("ShopItemWaterBucketBaby", 1, same("ShopItemWaterBucket/sfx_shopitemwaterbucket_1", 1.25), volume=0.6)
    several("ShopItemCoffee", 1, lambda r: put((0, 0.5, pour(r, 1.1, 700)), (1.4, 0.4, knock(r, 1900, GLASS)), (1.8, 0.9, slurp(r, 3, 0.9)),
                                               (3.2, 0.4, hiss(r, 0.7, [(0, 1500), (1, 500)], 1))), volume=0.6)
    several("ShopItemHotWaterBottle", 1, lambda r: put((0, 0.6, rubber(r, 150, 1.2)), (0.4, 0.6, pour(r, 0.8, 450)), (1.2, 0.5, glow(r, 0.9, "C4 E4 G4"))), volume=0.6)
    several("ShopItemInjection", 1, lambda r: put((0, 0.4, hiss(r, 0.3, [(0, 2500), (1, 4500)], 4)), (0.45, 1, pop(r, 900, 0.06)), (0.55, 0.5, hiss(r, 0.25, 3800, 3))), volume=0.6)
    several("ShopItemInjectionBaby", 1, lambda r: put((0, 0.4, hiss(r, 0.2, [(0, 3000), (1, 5200)], 4)), (0.05, 1, pop(r, 1200, 0.05)), (0.15, 0.5, hiss(r, 0.2, 4600, 3))), volume=0.6)
    several("ShopItemMilkBottle", 1, lambda r: put((0, 0.4, pop(r, 600)), (0.25, 1, slurp(r, 6, 0.85))), volume=0.6)
    several("ShopItemMilkBottleBaby", 1, same("ShopItemMilkBottle/sfx_shopitemmilkbottle_1", 1.25), volume=0.6)
    several("ShopItemPerfume", 1, lambda r: put((0, 1, hiss(r, 0.22, 5200, 0.9, [(0, 0), (0.1, 1), (1, 0)])), (0.38, 1, hiss(r, 0.25, 5000, 0.9, [(0, 0), (0.1, 1), (1, 0)])),
                                                (0.55, 0.35, sparkle(r, "E6 G6 B6", 0.09, 0.8))), volume=0.5)
    several("ShopItemScissors", 1, scissors, volume=0.6)
    several("ShopItemPaintbrush", 1, lambda r: put(*[(i * 0.3, 0.9, hiss(r, 0.27, [(0, 900), (0.5, 2300), (1, 900)], 1.6, [(0, 0), (0.5, 1), (1, 0)])) for i in range(5)],
                                                   (0.1, 0.3, drop(r, 700)), (0.9, 0.3, drop(r, 560))), volume=0.55)
    several("ShopItemGobletOfHealth", 1, lambda r: put((0, 0.8, glow(r, 2.0, "F4 A4 C5 F5")), (0.1, 0.5, sparkle(r, "F5 A5 C6 F6 A6", 0.11, 1.1))), volume=0.8)
    several("ShopItemWateringCan", 1, lambda r: put((0, 0.4, knock(r, 500, METAL)), (0.15, 1, pour(r, 2.4, 900))), volume=0.6)
    group("Hats", volume=0.6,
          sfx_hat_soft=lambda r: put((0, 0.8, hiss(r, 0.16, [(0, 700), (1, 1500)], 1)), (0.12, 0.7, thud(r, 130, 0.4, 0.12))),
          sfx_hat_straw=lambda r: crunch_snow(r, 0.28, 12),
          sfx_hat_helmet=lambda r: put((0, 1, knock(r, 640, METAL)), (0.14, 0.4, knock(r, 660, METAL))),
          sfx_hat_fancy=lambda r: put((0, 0.5, hiss(r, 0.14, 1400, 1)), (0.1, 0.7, sparkle(r, "G5 D6", 0.08, 0.6))),
          sfx_hat_bell=lambda r: put((0, 0.5, hiss(r, 0.14, 1200, 1)), (0.1, 0.8, ring(2300, 0.6, BELL))))


def world():
    several("Rain", 1, rain, volume=0.5, loop=True, loud=0.12)
    several("LightningCharge", 1, lambda r: put((0, 0.9, tone(1.55, [(0, 60), (1, 210)], [(0, 0), (0.9, 1), (1, 0)], REED, (24, 0.12))), (0, 0.5, fade(crackle(r, 1.55, 110, 3800), [(0, 0), (0.95, 1), (1, 0)]))), volume=0.5)
    several("Lightning", 2, lambda r: thunder(r, 2.0), volume=0.9, loud=0.24)
    several("LightningHit", 2, lambda r: put((0, 1, crackle(r, 0.45, 80, 3000)), (0, 0.9, thud(r, 95, 0.8))), volume=0.7)
    several("MergeClouds", 2, lambda r: put((0, 0.8, whoosh(r, 0.55, 350, 900, 400)), (0.2, 0.8, tone(0.35, [(0, 260), (1, 150)], [(0, 0), (0.2, 1), (1, 0)], SOFT))), volume=0.6)
    several("SplitClouds", 2, lambda r: put((0, 0.7, whoosh(r, 0.35, 500, 1500, 800)), (0.12, 0.8, pop(r, 320, 0.13)), (0.2, 0.6, pop(r, 440, 0.11))), volume=0.6)
    several("IncreasePasture", 1, lambda r: put(*[(i * 0.16, 0.9, put((0, 1, knock(r, 330 + 25 * i, WOOD)), (0, 0.6, thud(r, 85, 0.4)))) for i in range(4)],
                                                (0.68, 0.6, sparkle(r, "C5 G5 C6 E6", 0.08, 1))), volume=0.8)
    several("BirthHeartAppears", 1, lambda r: put((0, 0.7, tone(0.5, [(0, 330), (0.4, 520), (1, 500)], [(0, 0), (0.2, 1), (1, 0)], SOFT)), (0.15, 0.7, sparkle(r, "A5 C6 E6", 0.1, 1))), volume=0.7)
    several("BirthBabyAppears", 1, lambda r: put((0, 0.8, pop(r, 420, 0.14)), (0.06, 0.6, whoosh(r, 0.35, 600, 1800, 900)), (0.15, 0.8, sparkle(r, "C5 E5 G5 C6 E6 G6", 0.07, 1))), volume=0.7)
    several("ResourceSpawned", 2, lambda r: put((0, 1, pop(r, r.uniform(430, 560), 0.1)), (0.03, 0.35, ring(r.choice((1568, 1760, 1976)), 0.35, GLASS))), volume=0.55)
    several("ResourceArrives", 2, lambda r: sparkle(r, r.choice(("E6 A6", "D6 G6")), 0.045, 0.4, GLASS), volume=0.45)
    several("HappyStarCollect", 2, lambda r: put((0, 0.9, sparkle(r, "C6 E6 G6 C7", 0.05, 0.9)), (0, 0.3, pop(r, 700))), volume=0.6)
    several("ExpBubbleDestroy", 3, lambda r: put((0, 1, pop(r, r.uniform(700, 950), 0.07)), (0.01, 0.3, drop(r, 1500))), volume=0.45)
    several("Well", 1, lambda r: put(*[(i * 0.13, 0.5, creak(r, 140, 0.08)) for i in range(6)], (0.75, 0.8, pour(r, 0.5, 420)), (1.1, 0.5, knock(r, 300, WOOD))), volume=0.6)
    several("FountainLoop", 1, lambda r: brook(r, 4.7, 900, 200), volume=0.4, loop=True, loud=0.12)
    several("WaterfallLoop", 1, same("FountainLoop/sfx_fountainloop_1", 0.7), volume=0.4, loop=True)
    several("ObjectDestroy", 1, lambda r: put((0, 1, clatter(r, 330, WOOD, 8)), (0, 0.7, thud(r, 80, 0.8))), volume=0.7)
    several("ObjectRebuild", 1, hammering, volume=0.6)
    several("EggCrack", 3, lambda r: put((0, 1, knock(r, 1500 * r.uniform(0.9, 1.1), STONE, 0.8)), (0.04, 0.5, knock(r, 2100, STONE, 0.8))), volume=0.6)
    several("EggCrush", 2, lambda r: put((0, 1, clatter(r, 1900, STONE, 9, 0.3)), (0, 0.5, thud(r, 150, 0.5, 0.12)), (0.12, 0.5, sparkle(r, "G5 C6 E6", 0.06, 0.7))), volume=0.6)
    several("ResurrectionBeam", 1, lambda r: put((0, 1, glow(r, 3.0, "C4 G4 C5 E5 G5")), (1.9, 0.4, sparkle(r, "C6 E6 G6 C7", 0.09, 0.9))), volume=0.7)
    several("Beam", 1, lambda r: glow(r, 2.2, "A3 E4 A4 C5"), volume=0.6)
    group("Fire", volume=0.5, loud=0.14,
          sfx_fire_ignite=lambda r: put((0, 1, whoosh(r, 0.6, 250, 1100, 400, 0.8)), (0.1, 0.5, crackle(r, 0.6, 25, 2200))),
          sfx_fire_burning_loop=fire,
          sfx_fire_extinguish=lambda r: hiss(r, 1.2, [(0, 5200), (1, 2400)], 0.7, [(0, 0), (0.03, 1), (0.3, 0.6), (1, 0)]))


def toys():
    several("SeesawLand", 2, lambda r: put((0, 1, knock(r, 240, WOOD)), (0, 0.7, thud(r, 90, 0.4))), volume=0.6)
    several("SeesawDownLeft", 1, lambda r: creak(r, 120, 0.4), volume=0.35)
    several("SeesawDownRight", 1, lambda r: creak(r, 140, 0.4), volume=0.35)
    several("SwingMove", 2, lambda r: put((0, 0.7, whoosh(r, 0.6, 350, 950, 400)), (0.05, 0.25, creak(r, 160, 0.3))), volume=0.4)
    several("SwingStar", 2, lambda r: sparkle(r, r.choice(("E6 B6", "G6 D7")), 0.05, 0.6), volume=0.5)
    several("TrampolineBounce", 3, lambda r: boing(r, r.uniform(150, 180), 0.5), volume=0.7)
    several("TouchedTrampoline", 2, lambda r: boing(r, 130, 0.3, 0.1), volume=0.5)
    several("TouchedTrampolineTimed", 2, lambda r: put((0, 0.8, boing(r, 230, 0.45)), (0.04, 0.6, sparkle(r, "C6 G6", 0.05, 0.6))), volume=0.7)
    several("RollingSnowComplete", 1, lambda r: endless(put((0, 1, low(noise(r, 3.4), 300)), (0, 0.5, crunch_snow(r, 3.4, 90))), 0.4), volume=0.5, loop=True, loud=0.14)
    several("Snowball_Throw", 2, lambda r: whoosh(r, 0.4, 500, 1600, 700), volume=0.5)
    several("Snowball_Dissolve", 2, lambda r: put((0, 0.8, crunch_snow(r, 0.5, 24)), (0, 0.5, thud(r, 110, 0.3, 0.15))), volume=0.6)
    group("Snowman", volume=0.7, sfx_snowman_create=lambda r: put((0, 0.7, crunch_snow(r, 0.35, 16)), (0.28, 0.7, sparkle(r, "G5 B5 D6 G6", 0.07, 0.9))))
    group("SnowTrain", volume=0.5, sfx_snow_train_gate_open_or_close=lambda r: put((0, 0.7, creak(r, 100, 0.8)), (0.85, 0.8, knock(r, 260, WOOD)), (0.1, 0.25, gallop(r, 5, 0.16, lambda: ring(1900, 0.4, BELL)))))
    several("SnowTrain_Whistle", 1, train_whistle, volume=0.5)


def things():
    """What props say when they are tapped; their templates choose."""
    several("TapPlant", 3, lambda r: hiss(r, 0.3, [(0, r.uniform(2200, 3200)), (1, 1600)], 0.9, [(0, 0), (0.15, 1), (0.4, 0.4), (0.55, 0.7), (1, 0)]), volume=0.45)
    several("TapMushroom", 2, lambda r: tone(0.16, [(0, 300), (0.4, 210), (1, 380)], [(0, 0), (0.1, 1), (1, 0)], SOFT), volume=0.5)
    several("TapWood", 3, lambda r: knock(r, r.uniform(300, 380), WOOD), volume=0.6)
    several("TapStone", 2, lambda r: knock(r, r.uniform(800, 1000), STONE, 0.4), volume=0.6)
    several("TapMetal", 2, lambda r: knock(r, r.uniform(560, 700), METAL), volume=0.5)
    several("TapGlass", 2, lambda r: knock(r, r.uniform(1500, 1900), GLASS), volume=0.5)
    several("TapWater", 3, lambda r: put((0, 1, drop(r, r.uniform(480, 700))), (0.06, 0.6, drop(r, r.uniform(700, 950))), (0, 0.2, hiss(r, 0.2, 1800, 0.8))), volume=0.55)
    several("TapSnow", 2, lambda r: crunch_snow(r, 0.2, 9), volume=0.5)
    several("TapCloud", 2, lambda r: whoosh(r, 0.25, 500, 900, 500, 0.9), volume=0.4)
    several("LampSwitch", 1, lambda r: put((0, 1, knock(r, 1700, STONE, 0.5)), (0.05, 0.5, knock(r, 2300, STONE, 0.3))), volume=0.5)
    several("PinwheelSpin", 1, lambda r: put(*[(0.9 * (i / 14) ** 1.4, 0.8 - 0.04 * i, hiss(r, 0.05, 2600, 2)) for i in range(14)]), volume=0.5)
    group("BirdhouseBird", volume=0.5, **{f"sfx_birdhouse_{i}": same(f"FarmHighlightDay/sfx_songbird_{i}", 1.1) for i in (1, 2, 3)})
    several("ParrotTalk", 3, lambda r: low(put((0, 1, tone(0.22, [(0, 700), (0.3, 1250), (1, 800)], [(0, 0), (0.1, 1), (1, 0)], REED, (55, 0.09))),
                                               (0.3, 0.9, tone(0.34, [(0, 800), (0.4, r.uniform(1200, 1500)), (1, 620)], [(0, 0), (0.1, 1), (1, 0)], REED, (48, 0.1)))), 4500), volume=0.5)
    several("SantaSong", 1, lambda r: put((0, 0.8, music(WINTER, r, 190, 0, "musicbox", "musicbox", (0, 4), pad=0)), (0, 0.15, sleigh(r, 12, 0.316))), volume=0.6)
    several("GhostBoo", 1, lambda r: room(tone(1.3, [(0, 300), (0.4, r.uniform(460, 520)), (1, 260)], [(0, 0), (0.3, 0.9), (1, 0)], SOFT, (6, 0.04)), 0.5, 1.6, 0.6), volume=0.5)


def interface():
    several("Button", 1, lambda r: put((0, 1, pop(r, 520, 0.07)), (0, 0.5, ring(880, 0.12, WOOD))), volume=0.5)
    several("ArrowAppear", 1, lambda r: put((0, 0.7, pop(r, 480)), (0.07, 0.6, ring(1318, 0.4, GLASS))), volume=0.5)
    several("ShopItemBuy", 1, lambda r: put((0, 0.7, clatter(r, 2300, GLASS, 4, 0.2)), (0.15, 0.8, sparkle(r, "G5 C6 E6", 0.07, 0.8))), volume=0.6)
    several("ShopItemOpen", 1, lambda r: put((0, 0.5, creak(r, 130, 0.3)), (0.2, 0.7, knock(r, 260, WOOD)), (0.24, 0.5, sparkle(r, "C5 G5 C6", 0.06, 0.7))), volume=0.6)
    several("ShopItemClose", 1, lambda r: put((0, 0.4, creak(r, 150, 0.2)), (0.22, 1, knock(r, 210, WOOD)), (0.22, 0.6, thud(r, 95, 0.3, 0.15))), volume=0.6)
    several("ShopItemPlace", 2, lambda r: put((0, 0.9, thud(r, 110, 0.5, 0.18)), (0.02, 0.5, pop(r, 420))), volume=0.6)
    group("Popup", volume=0.6,
          sfx_popup_sign_appears=lambda r: put((0, 0.5, whoosh(r, 0.22, 500, 1500, 900)), (0.14, 0.9, knock(r, 300, WOOD)), (0.14, 0.4, ring(660, 0.2, WOOD))),
          sfx_popup_sign_disappears=lambda r: put((0, 0.7, knock(r, 270, WOOD)), (0.03, 0.5, whoosh(r, 0.22, 1300, 900, 400))),
          sfx_popup_challenge_appears=lambda r: put((0, 0.5, whoosh(r, 0.25, 500, 1600, 1000)), (0.12, 0.8, sparkle(r, "G4 C5 E5", 0.08, 0.7, ((1, 1, 0.7), (3.93, 0.25, 0.2))))),
          sfx_popup_challenge_disappears=lambda r: put((0, 0.8, sparkle(r, "E5 C5", 0.07, 0.5, ((1, 1, 0.5), (3.93, 0.25, 0.2)))), (0.05, 0.4, whoosh(r, 0.22, 1300, 900, 400))),
          sfx_popup_challenge_checkmark=lambda r: put((0, 0.5, hiss(r, 0.1, [(0, 1200), (1, 2600)], 2)), (0.08, 0.9, sparkle(r, "C6 G6", 0.08, 0.8))),
          ItemUnlockedBarAppears=lambda r: put((0, 0.6, whoosh(r, 0.35, 400, 1700, 900)), (0.2, 0.7, sparkle(r, "C5 E5 G5", 0.06, 0.7))))
    several("RewardItemAppears", 1, lambda r: sparkle(r, "C6 E6 G6", 0.06, 0.9), volume=0.6)
    several("RewardItemAppearsRepeat", 1, lambda r: put((0, 0.9, ring(1046, 0.7, BELL)), (0, 0.4, pop(r, 600))), volume=0.6)
    several("LevelOverviewPlop", 5, lambda r: pop(r, r.uniform(420, 760), 0.09), "sfx_level_overview_plop_single_var", volume=0.5)
    several("LevelUp", 1, lambda r: room(put((0, 0.8, sparkle(r, "C5 E5 G5 C6 E6 G6", 0.1, 1.3)), (0.62, 0.25, tone(1.1, 523, [(0, 0), (0.05, 1), (1, 0)], REED)),
                                             (0.62, 0.2, tone(1.1, 659, [(0, 0), (0.05, 1), (1, 0)], REED)), (0.62, 0.2, tone(1.1, 784, [(0, 0), (0.05, 1), (1, 0)], REED))), 0.25), volume=0.7)
    several("AdventureJingle", 1, lambda r: music(JINGLE, r, 200, 0, "musicbox", "guitar", pad=0.12), volume=0.7)
    several("LogoPopup", 1, lambda r: put((0, 0.5, whoosh(r, 0.35, 400, 1300, 700)), (0.22, 0.9, boing(r, 190, 0.5)), (0.3, 0.5, sparkle(r, "G5 C6 E6", 0.07, 0.9))), volume=0.6)
    several("CameraClick", 1, lambda r: put((0, 1, knock(r, 1900, STONE, 0.9)), (0.07, 0.8, knock(r, 1300, STONE, 0.9)), (0.08, 0.2, hiss(r, 0.25, 3200, 3))), volume=0.6)
    several("MusicSliderSound", 1, lambda r: sparkle(r, "C5 E5 G5", 0.09, 1.0, ((1, 1, 1.0), (2, 0.3, 0.5), (4, 0.1, 0.2))), volume=0.7, bus="Music")
    several("SoundEffectsSliderSound", 1, partial(word, "happy_short", VOICES["FemaleVocals_"][1]), volume=0.8)
    several("BalloonSpawn", 2, lambda r: put((0, 0.6, rubber(r, 210, 1.7)), (0.38, 0.5, pop(r, 620))), volume=0.5)
    several("BalloonDestroy", 2, lambda r: put((0, 1, fade(high(noise(r, 0.09), 600), [(0, 1), (0.3, 0.5), (1, 0)])), (0, 0.9, tone(0.1, [(0, 420), (1, 130)])), (0.05, 0.25, rubber(r, 420, 0.5))), volume=0.6)


def places():
    themes = {
        "Farm": (farm_day, farm_night,
                 partial(music, FARM, bpm=112, key=-2, lead="flute", pluck="guitar", drum=shaker),
                 partial(music, FARM, bpm=74, key=-7, lead="musicbox", pluck="guitar", bars=(8, 16), sparse=True, pad=0.16, lead_octave=1)),
        "Pirate": (pirate_day, same("PirateAmbientDay/ambient_pirate_day_1", 0.86),
                   partial(music, PIRATE, bpm=110, key=2, lead="concertina", pluck="guitar", drum=stamp),
                   partial(music, PIRATE, bpm=70, key=-3, lead="flute", pluck="guitar", bars=(8, 16), sparse=True, pad=0.16)),
        "WildWest": (west_day, same("FarmAmbientNight/ambient_farm_night_1", 0.84),
                     partial(music, WEST, bpm=108, key=-2, lead="whistle", pluck="guitar", drum=hooves, lead_octave=0),
                     partial(music, WEST, bpm=90, key=-5, lead="concertina", pluck="guitar", bars=(0, 8), sparse=True, pad=0.14)),
        "Winter": (winter_day, same("WinterAmbientDay/ambient_winter_day_1", 0.78),
                   partial(music, WINTER, bpm=110, key=-5, lead="musicbox", pluck="marimba", drum=bells),
                   partial(music, WINTER, bpm=72, key=-7, lead="musicbox", pluck="guitar", bars=(8, 16), sparse=True, pad=0.17)),
    }
    for name, (day, night, tune, lullaby) in themes.items():
        several(name + "MusicDay", 1, lambda r, t=tune: t(r=r), f"music_{name.lower()}_day", bus="Music", loud=0.16)
        several(name + "MusicNight", 1, lambda r, t=lullaby: t(r=r), f"music_{name.lower()}_night", bus="Music", loud=0.14)
        several(name + "AmbientDay", 1, day, f"ambient_{name.lower()}_day", bus="Ambience", loop=True, loud=0.09)
        several(name + "AmbientNight", 1, night, f"ambient_{name.lower()}_night", bus="Ambience", loop=True, loud=0.08)
    several("MusicMenu", 1, partial(music, MENU, bpm=104, key=0, lead="whistle", pluck="guitar", drum=shaker, endless_=True), "music_menu", bus="Music", loop=True, loud=0.16)

    quiet = dict(bus="Ambience", volume=0.6, loud=0.12)
    group("FarmHighlightDay", **quiet, sfx_songbird_1=songbird, sfx_songbird_2=songbird, sfx_songbird_3=songbird, sfx_cuckoo=cuckoo)
    group("FarmHighlightNight", **quiet, sfx_owl=owl, sfx_frog=frog)
    group("PirateHighlightDay", **quiet, sfx_gull_1=gull, sfx_gull_2=gull, sfx_ship_bell=ship_bell)
    group("PirateHighlightNight", **quiet, sfx_creak_1=creak, sfx_creak_2=lambda r: creak(r, 85, 1.6), sfx_ship_bell=same("PirateHighlightDay/sfx_ship_bell", 0.94))
    group("WildWestHighlightDay", **quiet, sfx_hawk=hawk, sfx_rattle=lambda r: fade(crackle(r, 0.9, 160, 5200), [(0, 0), (0.3, 1), (0.8, 0.8), (1, 0)]))
    group("WildWestHighlightNight", **quiet, sfx_coyote=coyote, sfx_owl=same("FarmHighlightNight/sfx_owl", 1.15))
    group("WinterHighlightDay", **quiet, sfx_sleigh_bells=sleigh, sfx_robin_1=same("FarmHighlightDay/sfx_songbird_3", 0.9), sfx_robin_2=same("FarmHighlightDay/sfx_songbird_1", 0.85))
    group("WinterHighlightNight", **quiet, sfx_owl=same("FarmHighlightNight/sfx_owl", 0.9), sfx_icicles=lambda r: room(sparkle(r, "E7 B6 G6 D7", 0.17, 0.7, GLASS), 0.4, 1.4, 0.4))


for fill in (voices, sheep_noises, care, world, toys, things, interface, places):
    fill()


# ---------------------------------------------------------------- writing

BUSES = {"Music": 0.6, "Sound": 0.9, "Ambience": 0.5}


def loops(group_name, variation):
    return GROUPS[group_name]["loop"] or variation.endswith("_loop")


def finish(x, loud, loop):
    """Cuts off silence, softens the ends and gives the loudest moment its strength."""
    middle = sum(x) / len(x)
    x = [v - middle for v in x]
    peak = max(map(abs, x))
    if not loop:
        last = len(x)
        while last > 1000 and max(map(abs, x[last - 200:last])) < 0.01 * peak:
            last -= 200
        x = x[:last]
    window = min(len(x), count(0.15))
    squares = [0.0] + list(accumulate(v * v for v in x))
    strongest = max(squares[i + window] - squares[i] for i in range(0, len(squares) - window, 200))
    gain = min(loud / math.sqrt(strongest / window), 0.85 / peak)
    if not loop:
        for i in range(count(0.005)):
            x[i] *= i / count(0.005)
        for i in range(count(0.025)):
            x[-1 - i] *= i / count(0.025)
    return array("h", [int(v * gain * 32767) for v in x])


def make(job):
    group_name, variation = job
    entry = GROUPS[group_name]
    recipe = entry["variations"][variation]
    x = recipe(random.Random(group_name + "/" + variation))
    samples = finish(x, entry["loud"], loops(group_name, variation))
    if sys.byteorder == "big":
        samples.byteswap()
    os.makedirs(os.path.join(FOLDER, group_name), exist_ok=True)
    with wave.open(os.path.join(FOLDER, group_name, variation + ".wav"), "wb") as f:
        f.setnchannels(1)
        f.setsampwidth(2)
        f.setframerate(RATE)
        f.writeframes(samples.tobytes())
    return len(samples) / RATE


def write_list():
    groups = {}
    for name in sorted(GROUPS):
        entry = GROUPS[name]
        groups[name] = {"bus": entry["bus"], "variations": []}
        for v, recipe in entry["variations"].items():
            sound, pitch = recipe if isinstance(recipe, tuple) else (f"{name}/{v}", 1)
            groups[name]["variations"].append(
                {"name": v, "file": sound + ".wav", "volume": entry["volume"], "pitch": pitch, "loop": loops(name, v), "weight": 1})
    lines = [f'    {json.dumps(name)}: {{"bus": {json.dumps(g["bus"])}, "variations": [\n      '
             + ",\n      ".join(map(json.dumps, g["variations"])) + "\n    ]}" for name, g in groups.items()]
    buses = json.dumps({name: {"volume": volume} for name, volume in BUSES.items()})
    with open(os.path.join(FOLDER, "groups.json"), "w", encoding="utf-8") as f:
        f.write('{\n  "buses": ' + buses + ',\n  "groups": {\n' + ",\n".join(lines) + "\n  }\n}\n")


def main():
    words = sys.argv[1:]
    jobs = [(g, v) for g, entry in GROUPS.items() for v, recipe in entry["variations"].items()
            if not isinstance(recipe, tuple) and (not words or any(w in g for w in words))]
    jobs.sort(key=lambda job: "Music" not in job[0])        # the long ones first
    with multiprocessing.Pool() as pool:
        seconds = sum(pool.imap_unordered(make, jobs))
    write_list()
    print(f"{len(GROUPS)} groups; made {len(jobs)} sounds, {seconds:.0f} seconds")


if __name__ == "__main__":
    main()
