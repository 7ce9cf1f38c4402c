#!/usr/bin/env python3
"""Makes every sound of the game but the music, and the list of sound groups.

    Tools/MakeSounds.py              all sounds
    Tools/MakeSounds.py Sheep Farm   only groups whose names contain one of the words
    Tools/MakeSounds.py --list       no sounds, only the list

Everything is computed from tones and noise, and comes out the same on every run.
A group is one line in one of the tables below; its variations are recipes, small
functions that get a random generator of their own and return samples: a list, or two
of them for left and right. The music is played from scores by MakeMusic.py.

It needs the Debian package ffmpeg, which packs the sounds; the game does without it.
"""
import json
import math
import multiprocessing
import os
import random
import subprocess
import sys
from array import array
from functools import lru_cache, partial
from itertools import accumulate
from operator import add, mul, sub

import MakeMusic

RATE = 22050
FOLDER = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..", "Assets", "Sounds")
TAU = 2 * math.pi


# ---------------------------------------------------------------- building blocks

class Take:
    """What tells the variations of one recipe apart, besides the recipe's own chances: the first is as written,
    the others are struck a little higher or lower, harder or softer, earlier or later."""
    number = 1
    higher = 1.0
    loose = 0.0
    r = random.Random()

    @classmethod
    def begin(cls, number, r, tuned=False):
        cls.r, cls.number = r, number
        cls.higher = 1 if tuned else 2 ** ((0, 1.4, -1.3, 2.5, -2.3, 0.7, -0.8)[(number - 1) % 7] / 12)
        cls.loose = 0.0 if number == 1 else 1.0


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


@lru_cache(maxsize=None)
def table(harmonics):
    """One period of a wave, from the strengths of its harmonics."""
    size = 4096
    values = [sum(a * math.sin(TAU * h * i / size) for h, a in enumerate(harmonics, 1) if a) for i in range(size)]
    peak = max(map(abs, values))
    return [v / peak for v in values]


STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def hz_of(name):
    """The pitch of "C5" or "G#4"."""
    step = STEPS[name[0]] + (1 if "#" in name else -1 if "b" in name else 0)
    return 440 * 2 ** ((step + 12 * int(name[-1]) - 57) / 12)


# Strengths of harmonics. High tones have fewer of them, or they'd fold back into the audible.
SINE = (1,)
SOFT = (1, 0.25, 0.12, 0.05)
REED = (1, 0.7, 0.8, 0.35, 0.45, 0.2, 0.2, 0.1, 0.08)
THROAT = tuple(1 / h ** 0.9 for h in range(1, 41))


def below(harmonics, hz):
    """One period of what can be heard of them at that pitch."""
    return table(harmonics[:max(1, int(9500 / hz))])


def tone(seconds, pitch, loud=((0, 1), (1, 0)), shape=SINE, vibrato=(0, 0)):
    """A sounding wave; pitch in Hz and loudness are curves over its length."""
    n = count(seconds)
    pitches = curve(pitch, n)
    if Take.higher != 1:
        pitches = [f * Take.higher for f in pitches]
    rate, depth = vibrato
    if depth:
        k = TAU * rate / RATE
        pitches = [f * (1 + depth * math.sin(k * i)) for i, f in enumerate(pitches)]
    period = below(shape, max(pitches))
    k = len(period) / RATE
    mask = len(period) - 1
    wave_ = [period[int(p * k) & mask] for p in accumulate(pitches)]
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
    hz *= Take.higher
    for times, strength, length in parts:
        if Take.loose:
            strength *= Take.r.uniform(0.6, 1.25)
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
    if Take.loose and len(sounds) < 40:
        sounds = [(at * Take.r.uniform(0.93, 1.07), strength * Take.r.uniform(0.8, 1.15), x) for at, strength, x in sounds]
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
    formants = [curve([(p, MOUTH[s][i] * voice.mouth) for p, s in mouth], blocks) for i in range(3)] + [[3600 * voice.mouth] * blocks]
    strengths = (1.0, 1.1, 0.9, 0.5)
    out = []
    buzz = below(THROAT, voice.pitch * lift * max(pitches) * 1.08)
    phase = growl = trembling = 0.0
    unsteady = hoarse = uneven = 0.0            # no throat holds a note, a loudness or a rhythm like a machine
    states = [[0.0, 0.0] for _ in formants]
    last = 0.0
    for b in range(blocks):
        t = b * 32 / RATE
        unsteady += 0.12 * (r.gauss(0, 1) - unsteady)
        hoarse += 0.12 * (r.gauss(0, 1) - hoarse)
        uneven += 0.01 * (r.gauss(0, 1) - uneven)
        trembling += TAU * tremble * (1 + 2 * uneven) * 32 / RATE
        wobble = math.sin(trembling)
        depth = shake * min(1.0, max(0.0, (t - steady) / 0.08))
        f = voice.pitch * lift * pitches[b] * (1 + 0.045 * depth * wobble + 0.03 * unsteady)
        now = louds[b] * (1 - depth * (0.5 - 0.5 * wobble)) * (1 + 0.4 * hoarse)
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
        for i in range(4):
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
    "flying": (1.1, [(0, 1.0), (0.35, 1.7), (0.7, 1.85), (1, 1.5)], [(0, "u"), (0.2, "e"), (0.7, "ae"), (1, "e")],
               [(0, 0), (0.12, 1), (0.7, 0.9), (1, 0)], dict(shake=0.35, steady=0.3)),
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
    """No two takes go up and down alike: some are shorter, some rise at their end, some tremble more."""
    seconds, pitch, mouth, loud, traits = WORDS[name]
    take = Take.number
    if take > 1:
        reach = r.uniform(0.7, 1.45)
        ending = (0.9, 1.1, 1.16, 0.98)[take % 4]
        voice = Voice(voice.name, voice.pitch * r.uniform(0.93, 1.08), voice.mouth, voice.shake * r.uniform(0.85, 1.15))
        pitch = [(p if p in (0, 1) else min(0.97, max(0.03, p + r.uniform(-0.06, 0.06))), 1 + (v - 1) * reach) for p, v in pitch]
        pitch = sorted(pitch[:-1]) + [(1, pitch[-1][1] * ending)]
        seconds *= (1.25, 1.0, 0.78, 1.08)[take % 4]
        traits = dict(traits, shake=traits["shake"] * r.uniform(0.7, 1.2), breath=traits.get("breath", 0.06) * r.uniform(0.8, 1.8))
        if len(mouth) > 3:
            mouth = [(0, "e" if take == 2 else mouth[0][1])] + [(p, r.choice((sound, "e", "ae", "a"))) for p, sound in mouth[1:-1]] + [mouth[-1]]
            if take == 3:               # in two goes: me-eeh
                gap = r.uniform(0.26, 0.4)
                loud = [(i / 50, v * (1 - 0.93 * max(0, 1 - abs(i / 50 - gap) / 0.07))) for i, v in enumerate(curve(loud, 51))]
                pitch = [(i / 50, v * (1.07 if i / 50 > gap else 0.95)) for i, v in enumerate(curve(pitch, 51))]
    return say(r, voice, seconds * r.uniform(0.95, 1.05), pitch, mouth, loud, **traits)


def snore(voices_, r):
    """In through the nose, out with a whistle, a flutter of the lips, or just a sigh."""
    take = Take.number
    voice = voices_[(take - 1) % len(voices_)]
    k = voice.mouth
    if take > 1:
        long = r.uniform(0.8, 1.25)
        inward = say(r, voice, 0.95 * long, [(0, r.uniform(0.36, 0.5)), (1, r.uniform(0.42, 0.6))], [(0, "m"), (1, r.choice("oau"))],
                     [(0, 0), (0.4, 0.7), (0.8, 0.6), (1, 0)], shake=r.uniform(0.3, 0.9), steady=0.05, breath=r.uniform(0.4, 0.8))
        outward = hiss(r, 1.0 * long, [(0, r.uniform(700, 1100) * k), (1, 480 * k)], 1.2, [(0, 0), (0.25, 1), (1, 0)])
        end = {
            2: lambda: fade(outward, [(i / 24, 1 if i % 2 else 0.25) for i in range(24)] + [(1, 0)]),                  # lips
            4: lambda: munch(r, 2, 0.8, 0.5),                                                                          # dreams of clover
            3: lambda: tone(0.9, [(0, 700 * k), (0.5, 860 * k), (1, 980 * k)], [(0, 0), (0.3, 0.25), (1, 0)]),           # a whistle that rises
        }.get(take, lambda: outward)()
        return put((0, 1, inward), (1.15 * long, 0.2, outward), (1.22 * long, 0.2, end))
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
    seconds = 9.4
    glow = low(low(noise(r, seconds), 260), 500)
    flicker = [1.0 + 0.25 * math.sin(2.1 * i) * math.sin(5.3 * i + 1) for i in range(80)]
    glow = fade(glow, [(i / 79, v) for i, v in enumerate(flicker)])
    return endless(put((0, 2.4, glow), (0, 1, crackle(r, seconds, 145, 2300))), 0.4)


def rain(r):
    seconds = 9.5
    sounds = [(0, 0.7, high(low(low(noise(r, seconds), 2200), 2600), 500))]
    for _ in range(900):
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
    """One long cry and some short ones, or only short ones."""
    cries, at = [], 0.0
    hz = r.uniform(820, 1080)
    long = r.random() < 0.6
    for i in range(r.randint(2, 6)):
        n = r.uniform(0.5, 0.75) if long and i == 0 else r.uniform(0.16, 0.3)
        top = r.uniform(1.3, 1.6)
        cries.append((at, 1 - 0.1 * i, tone(n, [(0, hz), (r.uniform(0.15, 0.4), hz * top), (1, hz * r.uniform(0.8, 0.98))], [(0, 0), (0.2, 1), (0.6, 0.7), (1, 0)], REED, (30, 0.02))))
        at += n + r.uniform(0.04, 0.13)
    return room(low(put(*cries), 3800), 0.35, 1.5, 0.5)


def ship_bell(r):
    stroke = ring(780, 1.6, ((1, 1, 1.6), (1.5, 0.4, 1.2), (2.0, 0.5, 1.0), (2.76, 0.4, 0.6), (5.4, 0.2, 0.2)))
    return room(put((0, 1, stroke), (0.32, 0.9, stroke)), 0.35, 1.5, 0.4)


def creak(r, hz=110, seconds=1.3):
    """Old planks and ropes: wood sticks and slips, faster and faster, and each time the plank answers."""
    plank = ((1, 1, 0.05), (1.58, 0.7, 0.04), (2.66, 0.6, 0.03), (4.3, 0.45, 0.02), (6.9, 0.25, 0.012))
    sounds, at = [], 0.0
    while at < seconds:
        p = at / seconds
        strength = (0.35 + 0.65 * math.sin(math.pi * p)) * r.uniform(0.45, 1)
        sounds.append((at, strength, ring(hz * 4 * (1 + 0.12 * p), 0.055, plank)))
        at += 1 / (hz * (0.16 + 0.5 * p ** 1.5) * r.uniform(0.75, 1.3))
    return room(put(*sounds), 0.3, 1.2, 0.4)


def hawk(r):
    return room(low(tone(1.1, [(0, 1900), (0.12, 2700), (1, 1700)], [(0, 0), (0.08, 1), (0.5, 0.7), (1, 0)], REED, (40, 0.015)), 5000), 0.5, 1.6, 0.7)


def coyote(r):
    return room(tone(1.9, [(0, 380), (0.25, 760), (0.7, 720), (1, 430)], [(0, 0), (0.2, 0.8), (0.7, 0.8), (1, 0)], SOFT, (5.5, 0.015)), 0.55, 1.7, 0.7)


def sleigh(r, bars=8, gap=0.24):
    shake = lambda: put(*[(r.random() * 0.03, 0.5, ring(r.uniform(3600, 5600), 0.25, ((1, 1, 0.22), (1.41, 0.6, 0.15)))) for _ in range(6)])
    return room(put(*[(i * gap, 0.7 if i % 2 else 1, shake()) for i in range(bars)]), 0.25, 1, 0.3)


def blackbird(r):
    """Slow and thoughtful, with a scribble at the end."""
    notes, at = [], 0.0
    hz = r.uniform(1500, 1900)
    for _ in range(r.randint(3, 5)):
        a = r.choice((1, 1.12, 1.26, 1.5, 0.84))
        length = r.uniform(0.12, 0.26)
        notes.append((at, length, a, a * r.choice((1, 1.06, 0.9))))
        at += length + r.uniform(0.02, 0.07)
    for i in range(r.randint(3, 6)):
        notes.append((at + i * 0.055, 0.045, r.uniform(1.8, 2.6), r.uniform(1.9, 2.8)))
    return room(bird(r, hz, notes), 0.35, 1.4, 0.5)


def nightingale(r):
    notes, at = [], 0.0
    hz = r.uniform(1900, 2300)
    for _ in range(3):
        a, b = r.choice(((1, 1.02), (1.5, 0.95), (0.8, 1.3)))
        length, gap = r.choice(((0.16, 0.2), (0.05, 0.075), (0.09, 0.12)))
        for _ in range(r.randint(4, 8)):
            notes.append((at, length, a, b))
            at += gap
        at += r.uniform(0.25, 0.45)
    return room(bird(r, hz, notes), 0.4, 1.5, 0.6)


def woodpecker(r):
    n = r.randint(11, 16)
    return room(put(*[(i * 0.047 * (1 - 0.012 * i), 0.5 + 0.5 * math.sin(math.pi * (i + 1) / (n + 1)), knock(r, 620, WOOD, 0.1)) for i in range(n)]), 0.6, 1.6, 0.6)


def bumblebee(r):
    """Comes by, looks at something, and flies on."""
    n = 2.8
    hum = tone(n, [(0, 168), (0.35, 185), (0.5, 150), (0.62, 178), (1, 196)], [(0, 0), (0.35, 0.8), (0.5, 1), (0.7, 0.8), (1, 0)], REED, (11, 0.02))
    return low(hum, 1100)


def rooster(r):
    """On the neighbour's dunghill, some way off."""
    call = tone(1.7, [(0, 520), (0.1, 760), (0.2, 600), (0.24, 820), (0.4, 960), (0.75, 930), (1, 560)],
                [(0, 0), (0.06, 0.9), (0.19, 0.6), (0.22, 0.1), (0.28, 1), (0.8, 0.8), (1, 0)], REED, (21, 0.012))
    return room(low(low(call, 1800), 2600), 0.7, 1.8, 0.9)


def dog(r):
    barks = [(at, tone(0.13, [(0, 330), (0.3, 420), (1, 230)], [(0, 0), (0.1, 1), (0.5, 0.6), (1, 0)], REED, (60, 0.05))) for at in (0, 0.42, 1.25)]
    return room(low(put(*[(at, 1, x) for at, x in barks]), 900), 0.8, 1.9, 0.9)


def rustle(r):
    """A hedgehog about its business."""
    return put(*[(r.random() * 1.6, r.uniform(0.2, 1), hiss(r, r.uniform(0.04, 0.12), r.uniform(1500, 3500), 1.5, [(0, 0), (0.2, 1), (1, 0)])) for _ in range(26)],
               (0.5, 0.5, snort(r)), (1.3, 0.4, snort(r)))


def splash(r):
    """A wave slaps at the planks."""
    return room(put((0, 0.8, hiss(r, 0.5, [(0, 500), (0.2, 1100), (1, 400)], 0.9, [(0, 0), (0.1, 1), (1, 0)])), (0.03, 0.5, thud(r, 90, 0.2)),
                    *[(0.1 + r.random() * 0.7, 0.3 * r.random() + 0.1, drop(r, r.uniform(350, 900))) for _ in range(12)]), 0.2, 1.1, 0.3)


def foghorn(r):
    return room(low(tone(2.6, [(0, 108), (0.1, 116), (0.85, 116), (1, 100)], [(0, 0), (0.2, 1), (0.8, 0.9), (1, 0)], REED), 420), 0.7, 2.0, 1.2)


def squeak(r):
    """A wind pump that nobody has oiled since the gold rush."""
    turn = lambda hz: low(tone(0.55, [(0, hz), (0.5, hz * 1.35), (1, hz * 1.1)], [(0, 0), (0.3, 1), (1, 0)], REED, (33, 0.03)), 2400)
    return room(put((0, 0.7, turn(620)), (0.85, 1, turn(700)), (1.75, 0.6, turn(610))), 0.5, 1.6, 0.6)


def far_train(r):
    return room(low(train_whistle(r), 1300), 0.8, 2.0, 1.2)


def pups(r):
    """A coyote, and the young ones who do it too."""
    yips = [(1.3 + i * 0.23 + r.uniform(0, 0.05), 0.45, tone(0.16, [(0, 700), (0.4, 1050 + 90 * (i % 3)), (1, 760)], [(0, 0), (0.2, 1), (1, 0)], SOFT)) for i in range(6)]
    return room(put((0, 1, tone(1.5, [(0, 400), (0.3, 720), (0.8, 690), (1, 470)], [(0, 0), (0.2, 0.8), (0.7, 0.8), (1, 0)], SOFT, (5.5, 0.015))), *yips), 0.6, 1.8, 0.8)


def wolf(r):
    return room(tone(3.1, [(0, 230), (0.2, 410), (0.7, 395), (1, 270)], [(0, 0), (0.25, 0.9), (0.7, 0.8), (1, 0)], SOFT, (4.5, 0.008)), 0.8, 2.0, 1.2)


def crow(r):
    caw = lambda hz: low(tone(0.32, [(0, hz), (0.3, hz * 1.12), (1, hz * 0.85)], [(0, 0), (0.1, 1), (0.7, 0.8), (1, 0)], REED, (70, 0.09)), 2200)
    return room(put((0, 1, caw(470)), (0.5, 0.9, caw(455)), (1.0, 0.75, caw(440))), 0.5, 1.7, 0.7)


def snow_slides(r):
    """A branch gets rid of its load."""
    return room(put((0, 0.5, hiss(r, 0.9, [(0, 2600), (1, 900)], 0.8, [(0, 0), (0.6, 1), (1, 0)])), (0.75, 1, thud(r, 75, 0.6)), (0.72, 0.7, crunch_snow(r, 0.35, 14))), 0.25, 1.2, 0.4)


def lake_ice(r):
    """The ice on the lake stretches: high notes arrive first."""
    ping = lambda hz, n: tone(n, [(0, hz * 3.2), (0.08, hz * 1.7), (0.3, hz * 1.1), (1, hz * 0.9)], [(0, 0), (0.02, 1), (0.3, 0.4), (1, 0)], SOFT)
    return room(put((0, 1, ping(310, 0.9)), (0.55, 0.5, ping(390, 0.6)), (0.8, 0.4, ping(270, 1.1))), 0.7, 2.0, 1.2)


# ---------------------------------------------------------------- the air of a place

# Loops of more than a minute, for two ears. What calls in them now and then stands in the highlights.

def swell(values, n):
    """A slow loudness that ends as it began."""
    return curve([(i / len(values), v) for i, v in enumerate(values)] + [(1, values[0])], n)


def gusts(r, n, least=0.35):
    """How a breeze comes and goes."""
    return [least + (1 - least) * (0.5 + 0.5 * math.sin(2.4 * i + r.uniform(-0.9, 0.9))) * r.uniform(0.5, 1) for i in range(n)]


def wind(r, seconds, hz, values, q=0.8, overlap=1.2):
    """Air that changes its pitch a little with its strength."""
    pitches = [(i / len(values), hz * (0.85 + 0.3 * v)) for i, v in enumerate(values)] + [(1, hz * (0.85 + 0.3 * values[0]))]
    x = endless(band(low(noise(r, seconds + overlap), 1.5 * hz), pitches, q), overlap)
    return list(map(mul, x, swell(values, len(x))))


def mix(*layers):
    """(strength, samples) of one length."""
    total = [0.0] * len(layers[0][1])
    for strength, x in layers:
        total = [a + strength * b for a, b in zip(total, x)]
    return total


def strew(ears, events):
    """Lays small sounds into both ears: (start, strength, side from 0 left to 1 right, samples). What reaches past the end goes on at the start."""
    n = len(ears[0])
    for at, strength, side, x in events:
        for ear, share in ((ears[0], math.cos(side * math.pi / 2)), (ears[1], math.sin(side * math.pi / 2))):
            k = strength * share
            i = count(at) % n
            first = min(len(x), n - i)
            ear[i:i + first] = [a + k * b for a, b in zip(ear[i:i + first], x)]
            if first < len(x):
                rest = x[first:]
                ear[:len(rest)] = [a + k * b for a, b in zip(ear, rest)]
    return ears


def insects(r, seconds, singers):
    """Each: (pitch, seconds between chirps, pulses in a chirp, strength, side). They rest now and then."""
    events = []
    for hz, gap, pulses, strength, side in singers:
        chirp = put(*[(k * 0.05, 0.7 + 0.3 * k / pulses, tone(0.034, hz, [(0, 0), (0.3, 1), (1, 0)])) for k in range(pulses)])
        at = r.uniform(0, 2)
        while at < seconds - 0.5:
            for _ in range(r.randint(6, 16)):
                if at < seconds - 0.5:
                    events.append((at, strength * r.uniform(0.75, 1), side, chirp))
                at += gap * r.uniform(0.96, 1.04)
            at += r.uniform(1.5, 6)
    return events


def farm_day(r):
    """A breeze in the leaves, grasshoppers far off."""
    seconds, breeze = 74, gusts(r, 15)
    ears = [mix((1, wind(r, seconds, 400, breeze)), (0.9, wind(r, seconds, 2300, [0.04 + 0.3 * v ** 3 for v in breeze], 0.6))) for _ in range(2)]
    saw = fade(high(noise(r, 0.5), 4200), [(i / 20, 1 if i % 2 else 0.15) for i in range(20)] + [(1, 0)])
    return strew(ears, [(r.uniform(0, seconds), 0.010 * r.uniform(0.4, 1), r.random(), saw) for _ in range(26)])


def farm_night(r):
    seconds = 70
    ears = [mix((0.5, wind(r, seconds, 300, gusts(r, 11, 0.5)))) for _ in range(2)]
    return strew(ears, insects(r, seconds, ((4300, 0.78, 3, 0.070, 0.2), (4520, 0.94, 3, 0.060, 0.85), (4080, 0.70, 4, 0.040, 0.55), (4700, 1.25, 2, 0.030, 0.4))))


def waves(r, seconds, gap, bright, base, foamy=0.42):
    """They come up the beach one after the other, never quite as long, and run back. The left ear hears them first."""
    steps = count(seconds) // 64
    heights, at = [0.0] * steps, 0.0
    starts = []
    while at < seconds - 0.6 * gap:
        starts.append((at, r.uniform(0.55, 1)))
        at += gap * r.uniform(0.8, 1.25)
    for start, height in starts:
        first = int(start * RATE / 64)
        for i in range(int(1.5 * gap * RATE / 64)):
            p = i * 64 / RATE / gap
            heights[(first + i) % steps] += height * (math.sin(math.pi / 2 * p / 0.45) ** 2 if p < 0.45 else max(0, (1.5 - p) / 1.05) ** 1.7)
    ears = []
    for late in (0, int(0.35 * RATE / 64)):
        up = [heights[(i - late) % steps] for i in range(steps)]
        deep = endless(low(noise(r, seconds + 1.2), base), 1.2)
        foam = endless(high(low(noise(r, seconds + 1.2), bright), 800), 1.2)
        loud = curve([(i / steps, v) for i, v in enumerate(up)] + [(1, up[0])], len(deep))
        ears.append([1.1 * a * (0.3 + 0.7 * u) + foamy * b * u * u for a, b, u in zip(deep, foam, loud)])
    return ears


def pirate_day(r):
    return waves(r, 76, 7.5, 4200, 420)


def pirate_night(r):
    """The bay lies still and laps at the hull."""
    seconds = 72
    ears = [[0.5 * v for v in ear] for ear in waves(r, seconds, 11, 1800, 260, 0.1)]
    events = []
    at = 0.5
    while at < seconds:
        side = r.uniform(0.2, 0.8)
        lap = put((0, 0.5, hiss(r, 0.7, [(0, 260), (0.4, 520), (1, 240)], 1.4, [(0, 0), (0.35, 1), (1, 0)])),
                  *[(0.15 + r.random() * 0.5, 0.12 + 0.2 * r.random(), drop(r, r.uniform(230, 480))) for _ in range(4)])
        events.append((at, 0.28 * r.uniform(0.5, 1), side, lap))
        at += r.uniform(1.1, 3.2)
    return strew(ears, events + insects(r, seconds, ((2750, 1.6, 2, 0.016, 0.9),)))


def west_day(r):
    """Dry wind, sand, and cicadas in the heat."""
    seconds, breeze = 72, gusts(r, 13, 0.25)
    heat = [0.25 + 0.75 * v for v in gusts(r, 9, 0)]
    ears = []
    for _ in range(2):
        buzz = endless(band(noise(r, seconds + 1.2), 4900, 9), 1.2)
        beat = [1 + 0.6 * math.sin(TAU * round(41 * seconds) * i / len(buzz)) for i in range(len(buzz))]
        buzz = list(map(mul, map(mul, buzz, beat), swell(heat, len(buzz))))
        ears.append(mix((1, wind(r, seconds, 520, breeze, 1.2)), (0.6, wind(r, seconds, 3400, [0.03 + 0.2 * v ** 3 for v in breeze])), (0.05, buzz)))
    return ears


def west_night(r):
    seconds = 68
    ears = [mix((0.55, wind(r, seconds, 230, gusts(r, 9, 0.4), 1.1)), (0.15, wind(r, seconds, 900, gusts(r, 9, 0.1), 5))) for _ in range(2)]
    return strew(ears, insects(r, seconds, ((3150, 1.15, 5, 0.055, 0.75), (3300, 1.5, 4, 0.045, 0.15), (3020, 1.9, 6, 0.030, 0.5))))


def winter_day(r):
    """Snow swallows nearly everything."""
    seconds, breeze = 72, gusts(r, 11, 0.4)
    return [mix((1, wind(r, seconds, 330, breeze, 0.7)), (0.35, wind(r, seconds, 1500, [0.05 + 0.3 * v * v for v in breeze], 0.7)),
                (0.5, wind(r, seconds, 820, [0.02 + 0.35 * v ** 4 for v in breeze], 9))) for _ in range(2)]


def winter_night(r):
    """The wind hums in the chimney."""
    seconds, breeze = 76, gusts(r, 9, 0.3)
    return [mix((1, wind(r, seconds, 190, breeze, 0.8)), (1.2, wind(r, seconds, 430, [0.1 + 0.5 * v * v for v in breeze], 13)),
                (0.5, wind(r, seconds, 640, [0.05 + 0.3 * v ** 3 for v in breeze], 15))) for _ in range(2)]


# ---------------------------------------------------------------- the groups

GROUPS = {}


def group(name, bus="Sound", volume=1.0, loop=False, loud=-15.0, takes=False, spread=0.04, climbs=False, background=None, **variations):
    """loud: of its loudest moment, in LUFS, so that groups stand well beside each other.
    takes: the variations share their recipe. spread: how much its pitch differs each time.
    climbs: in a quick row each is a note higher. background: the volume of its loops, which go on for long."""
    GROUPS[name] = dict(bus=bus, volume=volume, loop=loop, loud=loud, takes=takes, spread=0 if loop or climbs else spread, climbs=climbs,
                        background=background or volume, variations=variations)


def same(sound, pitch=1):
    """A variation that plays the file of another one ("Group/variation"), perhaps slower and lower."""
    return sound, pitch


def several(name, n, recipe, prefix=None, **options):
    """n variations of the same recipe."""
    prefix = prefix or "sfx_" + name.lower()
    group(name, takes=True, **options, **{f"{prefix}_{i + 1}": recipe for i in range(n)})


def voices():
    for prefix, list_ in VOICES.items():
        who = prefix.split("Vocals")[0].lower()
        for voice in list_:
            for name in WORDS:
                if name in ("death", "injection_scream") or (name == "yawning" and who != "baby"):
                    continue
                n = 4 if name.startswith("happy") or name == "selected" else 3
                quiet = 0.55 if name.startswith("happy") else 0.6 if name in ("love", "yawning") else 0.65 if name.startswith("sad") else 0.8
                several(f"{prefix}{name}_{voice.name}", n, partial(word, name, voice), f"sfx_{who}_{name}_{voice.name}".lower(), volume=quiet)
        several(prefix + "sleeping", 6, partial(snore, list_), f"sfx_{who}_sleeping", volume=0.3 if who == "baby" else 0.35)
        several(prefix + "death", 2, partial(word, "death", list_[0]), f"sfx_{who}_death", volume=0.8)
        if who != "baby":
            several(prefix + "injection_scream", 3, partial(word, "injection_scream", list_[0]), f"sfx_{who}_injection_scream", volume=0.8)
    yawns = [VOICES["FemaleVocals_"][0], VOICES["MaleVocals_"][1], VOICES["FemaleVocals_"][2], VOICES["MaleVocals_"][0]]
    several("AdultVocals_yawn", 4, lambda r: word("yawning", yawns[Take.number - 1], r), "sfx_yawn", volume=0.6)


def sheep_noises():
    several("HitGround", 3, lambda r: thud(r, r.uniform(80, 100)), volume=0.8)
    several("SnowLanding", 2, lambda r: put((0, 0.6, thud(r, 75, 0.2)), (0, 1, crunch_snow(r, 0.4, 14))), volume=0.7)
    several("SheepRolling", 3, lambda r: tumble(r, 1.8, 85), volume=0.6)
    several("RollingSnow", 3, lambda r: put((0, 0.5, tumble(r, 1.8, 70)), (0, 0.8, crunch_snow(r, 1.7, 45))), volume=0.6)
    several("SheepRollingImpact", 3, lambda r: put((0, 1, thud(r, 70, 0.7)), (0.02, 0.5, boing(r, 150, 0.35))), volume=0.8)
    several("HitOtherSheep", 3, lambda r: put((0, 0.8, thud(r, 85, 0.5)), (0.02, 0.6, boing(r, 210 * r.uniform(0.9, 1.1), 0.4))), volume=0.8)
    several("SheepEating_Grass", 3, lambda r: munch(r, 5, 1, 0.75), "sfx_eat", volume=0.5)
    several("SheepEating_Flower", 2, lambda r: munch(r, 4, 0.9, 0.6), "sfx_eat_flower", volume=0.5)
    several("BabyEating_Grass", 3, lambda r: munch(r, 7, 0.5, 0.5), "sfx_baby_eat", volume=0.45)
    several("SheepDrinking", 3, lambda r: slurp(r, 4, 1), "sfx_drink", volume=0.5)
    several("BabyDrinking", 3, lambda r: slurp(r, 5, 0.66), "sfx_baby_drink", volume=0.45)
    several("SheepStartSleeping", 3, lambda r: put((0, 0.7, hiss(r, 0.7, [(0, 1300), (1, 400)], 1)), (0.25, 0.6, thud(r, 65, 0.3))), volume=0.5)
    several("SheepStopSleeping", 3, lambda r: put((0, 0.6, hiss(r, 0.35, [(0, 500), (1, 1600)], 1)), (0.2, 0.5, tone(0.2, [(0, 220), (1, 420)], shape=SOFT))), volume=0.5)
    group("SheepGrowing", volume=0.5,
          sfx_baby_grow_up=lambda r: put((0, 0.7, grow(r, 260, 620, 0.9)), (0.7, 0.6, sparkle(r, "C5 E5 G5 C6", 0.07, 0.9))),
          **{f"sfx_growing_wool_phase_{i}": partial(lambda k, r: grow(r, 170 + 40 * k, 330 + 70 * k), i) for i in range(1, 6)})
    several("SheepGrowing_Between", 3, lambda r: put((0, 0.6, grow(r, 220, 300, 0.3))), volume=0.3)
    group("SheepPullTailDefault", volume=0.5,
          **{f"sfx_rolling_tail_draw_rubber_var{i}": partial(lambda k, r: rubber(r, 190 + 26 * k), i) for i in range(1, 5)})
    several("SheepPullTailShorten", 3, lambda r: rubber(r, 330, 0.6), volume=0.5)
    several("SheepPullTailExtend", 3, lambda r: rubber(r, 260, 1.8), volume=0.5)
    several("SheepTailSnapBack", 3, lambda r: put((0, 0.7, hiss(r, 0.04, 2600, 1, [(0, 1), (1, 0)])), (0.01, 1, boing(r, 300, 0.45, 0.5))), volume=0.7)
    several("SheepShocked", 3, lambda r: put((0, 0.8, crackle(r, 0.8, 90, 3600)), (0, 0.5, tone(0.75, [(0, 95), (0.5, 140), (1, 90)], [(0, 1), (0.8, 0.8), (1, 0)], REED, (31, 0.25)))), volume=0.7)
    group("SheepWhistling", volume=0.3,
          sfx_whistle_1=lambda r: whistle_tune(r, "G5:.25 C6:.25 E6:.4 -:.05 D6:.2 C6:.2 D6:.25 G5:.5"),
          sfx_whistle_2=lambda r: whistle_tune(r, "E6:.2 D6:.2 C6:.35 -:.05 A5:.2 C6:.2 G5:.6"),
          sfx_whistle_3=lambda r: whistle_tune(r, "C6:.18 D6:.18 E6:.36 -:.04 G5:.18 A5:.18 C6:.5"),
          sfx_whistle_4=lambda r: whistle_tune(r, "E6:.15 E6:.15 G6:.3 E6:.15 D6:.15 C6:.5"),
          sfx_whistle_5=lambda r: whistle_tune(r, "A5:.2 C6:.2 D6:.2 E6:.3 -:.04 D6:.15 C6:.15 D6:.5"),
          sfx_whistle_6=lambda r: whistle_tune(r, "C6:.3 A5:.15 G5:.3 -:.04 A5:.15 C6:.3 E6:.45"))
    several("SheepHappyStarJump", 3, lambda r: put((0, 0.6, boing(r, 260, 0.45)), (0.3, 0.8, sparkle(r, "G5 C6 E6 G6", 0.07, 0.9))), volume=0.6, climbs=True)
    group("SheepSniff", volume=0.45, sfx_sniff_long=lambda r: sniff(r, (0.2, 0.18, 0.16, 0.3, 0.2, 0.35)), sfx_sniff_short=lambda r: sniff(r, (0.18, 0.16, 0.28)))
    several("SheepSneeze", 3, sneeze, volume=0.7)
    several("SheepSnort", 3, snort, volume=0.6)
    several("FountainDrinkAdult", 2, lambda r: put((0, 1, slurp(r, 6, 1)), (0.9, 0.25, sparkle(r, "E5 G5 B5 E6", 0.2, 1))), volume=0.6)
    several("FountainDrinkBaby", 2, lambda r: put((0, 1, slurp(r, 7, 0.66)), (0.7, 0.25, sparkle(r, "G5 B5 E6 G6", 0.18, 1))), volume=0.6)
    several("FountainGrow", 2, lambda r: put((0, 0.8, grow(r, 200, 640, 1.0)), (0.5, 0.5, sparkle(r, "C5 G5 C6 E6 G6", 0.08, 0.9))), volume=0.7)
    several("FountainShrink", 2, lambda r: put((0, 0.8, grow(r, 640, 240, 1.0)), (0.5, 0.5, sparkle(r, "G6 E6 C6 G5 C5", 0.08, 0.9))), volume=0.7)


def care():
    several("ShopItemApple", 2, lambda r: munch(r, 4, 0.95, 1.5), volume=0.6)
    several("ShopItemWaterBucket", 2, lambda r: put((0, 0.4, knock(r, 420, METAL)), (0.3, 1, slurp(r, 5, 1.05))), volume=0.6)
    several("ShopItemWaterBucketBaby", 2, lambda r: put((0, 0.4, knock(r, 520, METAL)), (0.25, 1, slurp(r, 6, 0.68))), volume=0.6)
    several("ShopItemCoffee", 2, lambda r: put((0, 0.5, pour(r, 1.1, 700)), (1.4, 0.4, knock(r, 1900, GLASS)), (1.8, 0.9, slurp(r, 3, 0.9)),
                                               (3.2, 0.4, hiss(r, 0.7, [(0, 1500), (1, 500)], 1))), volume=0.6)
    several("ShopItemHotWaterBottle", 2, lambda r: put((0, 0.6, rubber(r, 150, 1.2)), (0.4, 0.6, pour(r, 0.8, 450)), (1.2, 0.5, glow(r, 0.9, "C4 E4 G4"))), volume=0.6)
    several("ShopItemInjection", 2, lambda r: put((0, 0.4, hiss(r, 0.3, [(0, 2500), (1, 4500)], 4)), (0.45, 1, pop(r, 900, 0.06)), (0.55, 0.5, hiss(r, 0.25, 3800, 3))), volume=0.6)
    several("ShopItemInjectionBaby", 2, lambda r: put((0, 0.4, hiss(r, 0.2, [(0, 3000), (1, 5200)], 4)), (0.05, 1, pop(r, 1200, 0.05)), (0.15, 0.5, hiss(r, 0.2, 4600, 3))), volume=0.6)
    several("ShopItemMilkBottle", 2, lambda r: put((0, 0.4, pop(r, 600)), (0.25, 1, slurp(r, 6, 0.85))), volume=0.6)
    several("ShopItemMilkBottleBaby", 2, lambda r: put((0, 0.4, pop(r, 750)), (0.2, 1, slurp(r, 8, 0.6))), volume=0.6)
    several("ShopItemPerfume", 2, lambda r: put((0, 1, hiss(r, 0.22, 5200, 0.9, [(0, 0), (0.1, 1), (1, 0)])), (0.38, 1, hiss(r, 0.25, 5000, 0.9, [(0, 0), (0.1, 1), (1, 0)])),
                                                (0.55, 0.35, sparkle(r, "E6 G6 B6", 0.09, 0.8))), volume=0.5)
    several("ShopItemScissors", 2, scissors, volume=0.6)
    several("ShopItemPaintbrush", 2, lambda r: put(*[(i * 0.3, 0.9, hiss(r, 0.27, [(0, 900), (0.5, 2300), (1, 900)], 1.6, [(0, 0), (0.5, 1), (1, 0)])) for i in range(5)],
                                                   (0.1, 0.3, drop(r, 700)), (0.9, 0.3, drop(r, 560))), volume=0.55)
    several("ShopItemGobletOfHealth", 2, lambda r: put((0, 0.8, glow(r, 2.0, "F4 A4 C5 F5")), (0.1, 0.5, sparkle(r, "F5 A5 C6 F6 A6", 0.11, 1.1))), volume=0.8)
    several("ShopItemWateringCan", 2, lambda r: put((0, 0.4, knock(r, 500, METAL)), (0.15, 1, pour(r, 2.4, 900))), volume=0.6)
    group("Hats", volume=0.6,
          sfx_hat_soft=lambda r: put((0, 0.8, hiss(r, 0.16, [(0, 700), (1, 1500)], 1)), (0.12, 0.7, thud(r, 130, 0.4, 0.12))),
          sfx_hat_straw=lambda r: crunch_snow(r, 0.28, 12),
          sfx_hat_helmet=lambda r: put((0, 1, knock(r, 640, METAL)), (0.14, 0.4, knock(r, 660, METAL))),
          sfx_hat_fancy=lambda r: put((0, 0.5, hiss(r, 0.14, 1400, 1)), (0.1, 0.7, sparkle(r, "G5 D6", 0.08, 0.6))),
          sfx_hat_bell=lambda r: put((0, 0.5, hiss(r, 0.14, 1200, 1)), (0.1, 0.8, ring(2300, 0.6, BELL))))


def world():
    several("Rain", 1, rain, volume=0.32, loop=True, loud=-18.0)
    several("LightningCharge", 2, lambda r: put((0, 0.9, tone(1.55, [(0, 60), (1, 210)], [(0, 0), (0.9, 1), (1, 0)], REED, (24, 0.12))), (0, 0.5, fade(crackle(r, 1.55, 110, 3800), [(0, 0), (0.95, 1), (1, 0)]))), volume=0.5)
    several("Lightning", 3, lambda r: thunder(r, 2.0), volume=0.8, loud=-12.5)
    several("LightningHit", 3, lambda r: put((0, 1, crackle(r, 0.45, 80, 3000)), (0, 0.9, thud(r, 95, 0.8))), volume=0.7)
    several("MergeClouds", 3, lambda r: put((0, 0.8, whoosh(r, 0.55, 350, 900, 400)), (0.2, 0.8, tone(0.35, [(0, 260), (1, 150)], [(0, 0), (0.2, 1), (1, 0)], SOFT))), volume=0.6)
    several("SplitClouds", 3, lambda r: put((0, 0.7, whoosh(r, 0.35, 500, 1500, 800)), (0.12, 0.8, pop(r, 320, 0.13)), (0.2, 0.6, pop(r, 440, 0.11))), volume=0.6)
    several("IncreasePasture", 1, lambda r: put(*[(i * 0.16, 0.9, put((0, 1, knock(r, 330 + 25 * i, WOOD)), (0, 0.6, thud(r, 85, 0.4)))) for i in range(4)],
                                                (0.68, 0.6, sparkle(r, "C5 G5 C6 E6", 0.08, 1))), spread=0, volume=0.8)
    several("BirthHeartAppears", 2, lambda r: put((0, 0.7, tone(0.5, [(0, 330), (0.4, 520), (1, 500)], [(0, 0), (0.2, 1), (1, 0)], SOFT)), (0.15, 0.7, sparkle(r, "A5 C6 E6", 0.1, 1))), spread=0, volume=0.7)
    several("BirthBabyAppears", 2, lambda r: put((0, 0.8, pop(r, 420, 0.14)), (0.06, 0.6, whoosh(r, 0.35, 600, 1800, 900)), (0.15, 0.8, sparkle(r, "C5 E5 G5 C6 E6 G6", 0.07, 1))), spread=0, volume=0.7)
    several("ResourceSpawned", 3, lambda r: put((0, 1, pop(r, r.uniform(430, 560), 0.1)), (0.03, 0.35, ring(r.choice((1568, 1760, 1976)), 0.35, GLASS))), volume=0.55)
    several("ResourceArrives", 3, lambda r: sparkle(r, "G5 D6", 0.045, 0.4, GLASS), volume=0.45, climbs=True)
    several("HappyStarCollect", 3, lambda r: put((0, 0.9, sparkle(r, "G5 C6 E6 G6", 0.05, 0.9)), (0, 0.3, pop(r, 700))), volume=0.6, climbs=True)
    several("ExpBubbleDestroy", 3, lambda r: put((0, 1, pop(r, 620, 0.08)), (0.01, 0.3, drop(r, 1300))), volume=0.4, climbs=True)
    several("Well", 2, lambda r: put(*[(i * 0.13, 0.5, creak(r, 140, 0.08)) for i in range(6)], (0.75, 0.8, pour(r, 0.5, 420)), (1.1, 0.5, knock(r, 300, WOOD))), volume=0.6)
    several("FountainLoop", 1, lambda r: brook(r, 9.5, 900, 400), volume=0.16, loop=True, loud=-18.0)
    several("ObjectDestroy", 3, lambda r: put((0, 1, clatter(r, 330, WOOD, 8)), (0, 0.7, thud(r, 80, 0.8))), volume=0.7)
    several("ObjectRebuild", 2, hammering, volume=0.6)
    several("EggCrack", 3, lambda r: put((0, 1, knock(r, 1500 * r.uniform(0.9, 1.1), STONE, 0.8)), (0.04, 0.5, knock(r, 2100, STONE, 0.8))), volume=0.6)
    several("EggCrush", 2, lambda r: put((0, 1, clatter(r, 1900, STONE, 9, 0.3)), (0, 0.5, thud(r, 150, 0.5, 0.12)), (0.12, 0.5, sparkle(r, "G5 C6 E6", 0.06, 0.7))), volume=0.6)
    several("ResurrectionBeam", 1, lambda r: put((0, 1, glow(r, 3.0, "C4 G4 C5 E5 G5")), (1.9, 0.4, sparkle(r, "C6 E6 G6 C7", 0.09, 0.9))), spread=0, volume=0.7)
    several("Beam", 1, lambda r: glow(r, 2.2, "A3 E4 A4 C5"), spread=0, volume=0.6)
    group("Fire", volume=0.5, background=0.13, loud=-17.0,
          sfx_fire_ignite=lambda r: put((0, 1, whoosh(r, 0.6, 250, 1100, 400, 0.8)), (0.1, 0.5, crackle(r, 0.6, 25, 2200))),
          sfx_fire_burning_loop=fire,
          sfx_fire_extinguish=lambda r: hiss(r, 1.2, [(0, 5200), (1, 2400)], 0.7, [(0, 0), (0.03, 1), (0.3, 0.6), (1, 0)]))


def toys():
    several("SeesawLand", 3, lambda r: put((0, 1, knock(r, 240, WOOD)), (0, 0.7, thud(r, 90, 0.4))), volume=0.6)
    several("SeesawDownLeft", 3, lambda r: creak(r, 120, 0.4), volume=0.35)
    several("SeesawDownRight", 3, lambda r: creak(r, 140, 0.4), volume=0.35)
    several("SwingMove", 3, lambda r: put((0, 0.7, whoosh(r, 0.6, 350, 950, 400)), (0.05, 0.25, creak(r, 160, 0.3))), volume=0.4)
    several("SwingStar", 3, lambda r: sparkle(r, r.choice(("E6 B6", "G6 D7")), 0.05, 0.6), spread=0, volume=0.5)
    several("TrampolineBounce", 3, lambda r: boing(r, r.uniform(150, 180), 0.5), volume=0.7)
    several("TouchedTrampoline", 3, lambda r: boing(r, 130, 0.3, 0.1), volume=0.5)
    several("TouchedTrampolineTimed", 3, lambda r: put((0, 0.8, boing(r, 230, 0.45)), (0.04, 0.6, sparkle(r, "C6 G6", 0.05, 0.6))), spread=0, volume=0.7)
    several("RollingSnowComplete", 1, lambda r: endless(put((0, 1, low(noise(r, 3.4), 300)), (0, 0.5, crunch_snow(r, 3.4, 90))), 0.4), volume=0.5, loop=True, loud=-19.0)
    several("Snowball_Throw", 2, lambda r: whoosh(r, 0.4, 500, 1600, 700), volume=0.5)
    several("Snowball_Dissolve", 2, lambda r: put((0, 0.8, crunch_snow(r, 0.5, 24)), (0, 0.5, thud(r, 110, 0.3, 0.15))), volume=0.6)
    group("Snowman", volume=0.7, sfx_snowman_create=lambda r: put((0, 0.7, crunch_snow(r, 0.35, 16)), (0.28, 0.7, sparkle(r, "G5 B5 D6 G6", 0.07, 0.9))))
    group("SnowTrain", volume=0.5, sfx_snow_train_gate_open_or_close=lambda r: put((0, 0.7, creak(r, 100, 0.8)), (0.85, 0.8, knock(r, 260, WOOD)), (0.1, 0.25, gallop(r, 5, 0.16, lambda: ring(1900, 0.4, BELL)))))
    several("SnowTrain_Whistle", 2, train_whistle, spread=0, volume=0.5)


def things():
    """What props say when they are tapped; their templates choose."""
    several("TapPlant", 3, lambda r: hiss(r, 0.3, [(0, r.uniform(2200, 3200)), (1, 1600)], 0.9, [(0, 0), (0.15, 1), (0.4, 0.4), (0.55, 0.7), (1, 0)]), volume=0.45)
    several("TapMushroom", 3, lambda r: tone(r.uniform(0.13, 0.2), [(0, 300), (r.uniform(0.3, 0.5), 210), (1, r.uniform(340, 460))], [(0, 0), (0.1, 1), (1, 0)], SOFT), volume=0.5)
    several("TapWood", 3, lambda r: knock(r, r.uniform(300, 380), WOOD), volume=0.6)
    several("TapStone", 3, lambda r: knock(r, r.uniform(800, 1000), STONE, 0.4), volume=0.6)
    several("TapMetal", 3, lambda r: knock(r, r.uniform(560, 700), METAL), volume=0.5)
    several("TapGlass", 3, lambda r: knock(r, r.uniform(1500, 1900), GLASS), volume=0.5)
    several("TapGold", 3, lambda r: put((0, 0.7, clatter(r, 2500, METAL, 4, 0.16)), (0, 0.5, ring(3100, 0.3, BELL)), (0, 0.3, thud(r, 130, 0.3, 0.1))), volume=0.5)
    several("TapIce", 3, lambda r: put((0, 1, knock(r, r.uniform(2100, 2500), GLASS, 0.3)), (0.03, 0.35, crackle(r, 0.18, 6, 4200))), volume=0.5)
    several("TapBone", 3, lambda r: put((0, 1, knock(r, 760, WOOD, 0.1)), (0.075, 0.8, knock(r, 960, WOOD, 0.1)), (0.15, 0.6, knock(r, 860, WOOD, 0.1))), volume=0.55)
    several("TapLeather", 3, lambda r: put((0, 1, thud(r, 140, 0.6, 0.14)), (0.07, 0.35, creak(r, 170, 0.22))), volume=0.6)
    several("TapStraw", 3, lambda r: put((0, 0.5, hiss(r, 0.26, 3200, 0.8)), *[(r.random() * 0.2, r.uniform(0.3, 1), hiss(r, 0.025, r.uniform(2000, 5000), 2, [(0, 1), (1, 0)])) for _ in range(14)]), volume=0.5)
    several("TapWater", 3, lambda r: put((0, 1, drop(r, r.uniform(480, 700))), (0.06, 0.6, drop(r, r.uniform(700, 950))), (0, 0.2, hiss(r, 0.2, 1800, 0.8))), volume=0.55)
    several("TapSnow", 3, lambda r: crunch_snow(r, 0.2, 9), volume=0.5)
    several("TapCloud", 3, lambda r: whoosh(r, 0.25, 500, 900, 500, 0.9), volume=0.4)
    several("LampSwitch", 2, lambda r: put((0, 1, knock(r, 1700, STONE, 0.5)), (0.05, 0.5, knock(r, 2300, STONE, 0.3))), volume=0.5)
    several("PinwheelSpin", 3, lambda r: put(*[(0.9 * (i / 14) ** 1.4, 0.8 - 0.04 * i, hiss(r, 0.05, 2600, 2)) for i in range(14)]), volume=0.5)
    several("BirdhouseBird", 4, songbird, "sfx_birdhouse", volume=0.25)
    several("ParrotTalk", 3, lambda r: low(put((0, 1, tone(0.22, [(0, 700), (0.3, 1250), (1, 800)], [(0, 0), (0.1, 1), (1, 0)], REED, (55, 0.09))),
                                               (0.3, 0.9, tone(0.34, [(0, 800), (0.4, r.uniform(1200, 1500)), (1, 620)], [(0, 0), (0.1, 1), (1, 0)], REED, (48, 0.1)))), 4500), volume=0.5)
    several("GhostBoo", 3, lambda r: room(tone(1.3, [(0, 300), (0.4, r.uniform(460, 520)), (1, 260)], [(0, 0), (0.3, 0.9), (1, 0)], SOFT, (6, 0.04)), 0.5, 1.6, 0.6), volume=0.5)


def interface():
    several("Button", 3, lambda r: put((0, 1, pop(r, 520, 0.07)), (0, 0.5, ring(880, 0.12, WOOD))), volume=0.5)
    several("ArrowAppear", 3, lambda r: put((0, 0.7, pop(r, 480)), (0.07, 0.6, ring(1318, 0.4, GLASS))), volume=0.5)
    several("ShopItemBuy", 1, lambda r: put((0, 0.7, clatter(r, 2300, GLASS, 4, 0.2)), (0.15, 0.8, sparkle(r, "G5 C6 E6", 0.07, 0.8))), spread=0, volume=0.6)
    several("ShopItemOpen", 1, lambda r: put((0, 0.5, creak(r, 130, 0.3)), (0.2, 0.7, knock(r, 260, WOOD)), (0.24, 0.5, sparkle(r, "C5 G5 C6", 0.06, 0.7))), spread=0, volume=0.6)
    several("ShopItemClose", 1, lambda r: put((0, 0.4, creak(r, 150, 0.2)), (0.22, 1, knock(r, 210, WOOD)), (0.22, 0.6, thud(r, 95, 0.3, 0.15))), volume=0.6)
    several("ShopItemPlace", 2, lambda r: put((0, 0.9, thud(r, 110, 0.5, 0.18)), (0.02, 0.5, pop(r, 420))), volume=0.6)
    group("Popup", volume=0.6, spread=0,
          sfx_popup_sign_appears=lambda r: put((0, 0.5, whoosh(r, 0.22, 500, 1500, 900)), (0.14, 0.9, knock(r, 300, WOOD)), (0.14, 0.4, ring(660, 0.2, WOOD))),
          sfx_popup_sign_disappears=lambda r: put((0, 0.7, knock(r, 270, WOOD)), (0.03, 0.5, whoosh(r, 0.22, 1300, 900, 400))),
          sfx_popup_challenge_appears=lambda r: put((0, 0.5, whoosh(r, 0.25, 500, 1600, 1000)), (0.12, 0.8, sparkle(r, "G4 C5 E5", 0.08, 0.7, ((1, 1, 0.7), (3.93, 0.25, 0.2))))),
          sfx_popup_challenge_disappears=lambda r: put((0, 0.8, sparkle(r, "E5 C5", 0.07, 0.5, ((1, 1, 0.5), (3.93, 0.25, 0.2)))), (0.05, 0.4, whoosh(r, 0.22, 1300, 900, 400))),
          sfx_popup_challenge_checkmark=lambda r: put((0, 0.5, hiss(r, 0.1, [(0, 1200), (1, 2600)], 2)), (0.08, 0.9, sparkle(r, "C6 G6", 0.08, 0.8))),
          ItemUnlockedBarAppears=lambda r: put((0, 0.6, whoosh(r, 0.35, 400, 1700, 900)), (0.2, 0.7, sparkle(r, "C5 E5 G5", 0.06, 0.7))))
    several("RewardItemAppears", 1, lambda r: sparkle(r, "C6 E6 G6", 0.06, 0.9), spread=0, volume=0.6)
    several("RewardItemAppearsRepeat", 1, lambda r: put((0, 0.9, ring(1046, 0.7, BELL)), (0, 0.4, pop(r, 600))), spread=0, volume=0.6)
    several("LevelOverviewPlop", 5, lambda r: pop(r, r.uniform(420, 760), 0.09), "sfx_level_overview_plop_single_var", spread=0, volume=0.5)
    several("LevelUp", 1, lambda r: room(put((0, 0.8, sparkle(r, "C5 E5 G5 C6 E6 G6", 0.1, 1.3)), (0.62, 0.25, tone(1.1, 523, [(0, 0), (0.05, 1), (1, 0)], REED)),
                                             (0.62, 0.2, tone(1.1, 659, [(0, 0), (0.05, 1), (1, 0)], REED)), (0.62, 0.2, tone(1.1, 784, [(0, 0), (0.05, 1), (1, 0)], REED))), 0.25), spread=0, volume=0.7)
    several("LogoPopup", 1, lambda r: put((0, 0.5, whoosh(r, 0.35, 400, 1300, 700)), (0.22, 0.9, boing(r, 190, 0.5)), (0.3, 0.5, sparkle(r, "G5 C6 E6", 0.07, 0.9))), spread=0, volume=0.6)
    several("CameraClick", 1, lambda r: put((0, 1, knock(r, 1900, STONE, 0.9)), (0.07, 0.8, knock(r, 1300, STONE, 0.9)), (0.08, 0.2, hiss(r, 0.25, 3200, 3))), volume=0.6)
    several("MusicSliderSound", 1, lambda r: sparkle(r, "C5 E5 G5", 0.09, 1.0, ((1, 1, 1.0), (2, 0.3, 0.5), (4, 0.1, 0.2))), spread=0, volume=0.7, bus="Music")
    several("SoundEffectsSliderSound", 1, partial(word, "happy_short", VOICES["FemaleVocals_"][1]), volume=0.8)
    several("BalloonSpawn", 2, lambda r: put((0, 0.6, rubber(r, 210, 1.7)), (0.38, 0.5, pop(r, 620))), volume=0.5)
    several("BalloonDestroy", 2, lambda r: put((0, 1, fade(high(noise(r, 0.09), 600), [(0, 1), (0.3, 0.5), (1, 0)])), (0, 0.9, tone(0.1, [(0, 420), (1, 130)])), (0.05, 0.25, rubber(r, 420, 0.5))), volume=0.6)


def places():
    for piece in MakeMusic.all_pieces():
        name, file = MakeMusic.target(piece.name)
        entry = GROUPS.setdefault(name, dict(bus="Sound" if piece.short else "Music", volume=0.8 if piece.short else 1.0, loop=name == "MusicMenu", takes=False, spread=0, climbs=False, background=1.0, variations={}))
        entry["variations"][file] = same(f"{name}/{file}")

    air = dict(bus="Ambience", loop=True)
    several("FarmAmbientDay", 1, farm_day, "ambient_farm_day", loud=-27.0, **air)
    several("FarmAmbientNight", 1, farm_night, "ambient_farm_night", loud=-28.0, **air)
    several("PirateAmbientDay", 1, pirate_day, "ambient_pirate_day", loud=-27.0, **air)
    several("PirateAmbientNight", 1, pirate_night, "ambient_pirate_night", loud=-28.0, **air)
    several("WildWestAmbientDay", 1, west_day, "ambient_wildwest_day", loud=-27.0, **air)
    several("WildWestAmbientNight", 1, west_night, "ambient_wildwest_night", loud=-28.0, **air)
    several("WinterAmbientDay", 1, winter_day, "ambient_winter_day", loud=-27.0, **air)
    several("WinterAmbientNight", 1, winter_night, "ambient_winter_night", loud=-28.0, **air)

    quiet = dict(bus="Ambience", volume=0.6, loud=-19.0)
    group("FarmHighlightDay", **quiet, sfx_songbird_1=songbird, sfx_songbird_2=songbird, sfx_songbird_3=songbird, sfx_cuckoo=cuckoo, sfx_blackbird_1=blackbird, sfx_blackbird_2=blackbird,
          sfx_woodpecker=woodpecker, sfx_bumblebee=bumblebee, sfx_rooster=rooster)
    group("FarmHighlightNight", **quiet, sfx_owl=owl, sfx_frog=frog, sfx_nightingale_1=nightingale, sfx_nightingale_2=nightingale, sfx_hedgehog=rustle, sfx_dog=dog)
    group("PirateHighlightDay", **quiet, sfx_gull_1=gull, sfx_gull_2=gull, sfx_gull_3=gull, sfx_ship_bell=ship_bell, sfx_splash=splash, sfx_rope=creak)
    group("PirateHighlightNight", **quiet, sfx_creak_1=creak, sfx_creak_2=lambda r: creak(r, 85, 1.6), sfx_ship_bell=lambda r: put((0, 1, ship_bell(r)), (1.3, 0.9, ship_bell(r))),
          sfx_foghorn=foghorn, sfx_splash=splash)
    group("WildWestHighlightDay", **quiet, sfx_hawk_1=hawk, sfx_hawk_2=lambda r: put((0, 1, hawk(r)), (1.5, 0.6, hawk(r))), sfx_windpump=squeak, sfx_train=far_train,
          sfx_rattle=lambda r: fade(crackle(r, 0.9, 160, 5200), [(0, 0), (0.3, 1), (0.8, 0.8), (1, 0)]))
    group("WildWestHighlightNight", **quiet, sfx_coyote=coyote, sfx_coyote_pups=pups, sfx_owl=lambda r: owl(r, 430), sfx_horse=lambda r: room(put((0, 1, snort(r)), (0.5, 0.6, snort(r))), 0.5, 1.6, 0.6), sfx_rustle=rustle)
    group("WinterHighlightDay", **quiet, sfx_sleigh_bells=sleigh, sfx_robin_1=songbird, sfx_robin_2=songbird, sfx_crow=crow, sfx_snow_slides=snow_slides)
    group("WinterHighlightNight", **quiet, sfx_owl=lambda r: owl(r, 330), sfx_icicles=lambda r: room(sparkle(r, "E7 B6 G6 D7", 0.17, 0.7, GLASS), 0.4, 1.4, 0.4),
          sfx_lake_ice=lake_ice, sfx_wolf=wolf, sfx_snow_slides=snow_slides)


for fill in (voices, sheep_noises, care, world, toys, things, interface, places):
    fill()


# ---------------------------------------------------------------- writing

BUSES = {"Music": 1.0, "Sound": 1.25, "Ambience": 0.8}


def loops(group_name, variation):
    return GROUPS[group_name]["loop"] or variation.endswith("_loop")


def ear(x):
    """What the ear makes of it: it hears a voice's overtones better than a rumble (the weighting of ITU-R BS.1770)."""
    def filtered(x, b0, b1, b2, a1, a2):
        x1 = x2 = y1 = y2 = 0.0
        out = []
        for v in x:
            y = b0 * v + b1 * x1 + b2 * x2 - a1 * y1 - a2 * y2
            x2, x1, y2, y1 = x1, v, y1, y
            out.append(y)
        return out
    k, q = math.tan(math.pi * 1681.97 / RATE), 0.7072
    top = 10 ** (4 / 20)
    middle = top ** 0.4997
    a0 = 1 + k / q + k * k
    x = filtered(x, (top + middle * k / q + k * k) / a0, 2 * (k * k - top) / a0, (top - middle * k / q + k * k) / a0, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0)
    k, q = math.tan(math.pi * 38.135 / RATE), 0.5003
    a0 = 1 + k / q + k * k
    return filtered(x, 1, -2, 1, 2 * (k * k - 1) / a0, (1 - k / q + k * k) / a0)


def loudness(ears, window):
    """In LUFS, of the loudest part as long as the window."""
    squares = [0.0]
    for values in zip(*map(ear, ears)):
        squares.append(squares[-1] + sum(v * v for v in values))
    window = min(len(squares) - 1, window)
    strongest = max(squares[i + window] - squares[i] for i in range(0, len(squares) - window, 100))
    return -0.691 + 10 * math.log10(strongest / window + 1e-12)


def finish(name, ears, loud, loop):
    """Cuts off silence, softens the ends and gives the loudest moment its strength."""
    middles = [sum(x) / len(x) for x in ears]
    ears = [[v - middle for v in x] for x, middle in zip(ears, middles)]
    peak = max(max(map(abs, x)) for x in ears)
    if not loop:
        last = len(ears[0])
        while last > 1000 and max(max(map(abs, x[last - 200:last])) for x in ears) < 0.01 * peak:
            last -= 200
        ears = [x[:last] for x in ears]
    # Short blows count as if they lasted as long as it takes to hear them out.
    wanted = 10 ** ((loud - loudness([x + [0.0] * max(0, count(0.2) - len(x)) for x in ears], len(ears[0]) if loop else count(0.2))) / 20)
    gain = min(wanted, 1.8 / peak)
    if wanted > 1.4 * gain:
        print(f"{name} stays {20 * math.log10(wanted / gain):.0f} dB below the others: its peaks are too high")
    soft = lambda v: v if -0.6 < v < 0.6 else math.copysign(0.6 + 0.3 * math.tanh((abs(v) - 0.6) / 0.3), v)
    ears = [[soft(v * gain) for v in x] for x in ears]
    if not loop:
        for x in ears:
            for i in range(count(0.004)):
                x[i] *= i / count(0.004)
            for i in range(min(count(0.03), len(x) // 4)):
                x[-1 - i] *= i / count(0.03)
        ears = [x + [0.0] * count(0.012) for x in ears]         # packing may cut off that much
    return ears


def make(job):
    group_name, variation = job
    entry = GROUPS[group_name]
    recipe = entry["variations"][variation]
    r = random.Random(group_name + "/" + variation)
    Take.begin(list(entry["variations"]).index(variation) + 1 if entry["takes"] else 1, random.Random(variation), entry["spread"] == 0)
    ears = recipe(r)
    if not isinstance(ears[0], list):
        ears = [ears]
    ears = finish(variation, ears, entry["loud"], loops(group_name, variation))
    samples = array("h", [int(v * 32767) for values in zip(*ears) for v in values])
    if sys.byteorder == "big":
        samples.byteswap()
    os.makedirs(os.path.join(FOLDER, group_name), exist_ok=True)
    subprocess.run(["ffmpeg", "-v", "error", "-y", "-f", "s16le", "-ar", str(RATE), "-ac", str(len(ears)), "-i", "-", "-c:a", "libvorbis", "-q:a", "0" if len(ears) == 2 else "3",
                    "-fflags", "+bitexact", "-flags:a", "+bitexact", os.path.join(FOLDER, group_name, variation + ".ogg")], input=samples.tobytes(), check=True)
    return len(ears[0]) / RATE


def write_list():
    groups = {}
    for name in sorted(GROUPS):
        entry = GROUPS[name]
        groups[name] = {"bus": entry["bus"]} | {key: entry[key] for key in ("spread", "climbs") if entry[key]} | {"variations": []}
        for v, recipe in entry["variations"].items():
            sound, pitch = recipe if isinstance(recipe, tuple) else (f"{name}/{v}", 1)
            groups[name]["variations"].append(
                {"name": v, "file": sound + ".ogg", "volume": entry["background" if loops(name, v) and not entry["loop"] else "volume"], "pitch": pitch, "loop": loops(name, v), "weight": 1})
    lines = [f'    {json.dumps(name)}: {json.dumps({k: v for k, v in g.items() if k != "variations"})[:-1]}, "variations": [\n      '
             + ",\n      ".join(map(json.dumps, g["variations"])) + "\n    ]}" for name, g in groups.items()]
    buses = json.dumps({name: {"volume": volume} for name, volume in BUSES.items()})
    with open(os.path.join(FOLDER, "groups.json"), "w", encoding="utf-8") as f:
        f.write('{\n  "buses": ' + buses + ',\n  "groups": {\n' + ",\n".join(lines) + "\n  }\n}\n")


def main():
    words = sys.argv[1:]
    if words == ["--list"]:
        write_list()
        return
    jobs = [(g, v) for g, entry in GROUPS.items() for v, recipe in entry["variations"].items()
            if not isinstance(recipe, tuple) and (not words or any(w in g for w in words))]
    jobs.sort(key=lambda job: "Ambient" not in job[0])        # the long ones first
    with multiprocessing.Pool() as pool:
        seconds = sum(pool.imap_unordered(make, jobs))
    write_list()
    print(f"{len(GROUPS)} groups; made {len(jobs)} sounds, {seconds:.0f} seconds")


if __name__ == "__main__":
    main()
