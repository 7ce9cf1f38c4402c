#!/usr/bin/env python3
"""Lets instruments play the scores in Tools/Music, and puts the pieces into Assets/Sounds.

    Tools/MakeMusic.py                  all pieces
    Tools/MakeMusic.py farm menu_1      only those whose names contain one of the words
    Tools/MakeMusic.py --check          reads the scores and tells what sounds wrong in them
    Tools/MakeMusic.py --midi FOLDER    only writes MIDI files, for other players

It needs the Debian packages fluidsynth, fluid-soundfont-gm and ffmpeg; the game needs none of them.
Tools/Music/README.md explains how a score is written. Afterwards Tools/MakeSounds.py --list tells the game
about new pieces.
"""
import bisect
import math
import multiprocessing
import os
import random
import re
import struct
import subprocess
import sys
import tempfile

TOOLS = os.path.dirname(os.path.abspath(__file__))
SCORES = os.path.join(TOOLS, "Music")
FOLDER = os.path.join(TOOLS, "..", "Assets", "Sounds")
SOUND_FONT = "/usr/share/sounds/sf2/FluidR3_GM.sf2"
LOUDNESS = {"day": -20.0, "night": -22.0, "menu": -20.0, "jingle": -22.0, "santa": -22.0}        # LUFS
SHORT = {"jingle": "AdventureJingle", "santa": "SantaSong"}     # heard now and then, among the game's sounds
QUALITY = "0"                                                    # of Ogg Vorbis


class Instrument:
    """program: of General MIDI. gain: dB that make all equally loud. low, high: where it sounds well.
    kind: "held" is blown or bowed, "plucked" rings on, "short" is over at once."""
    def __init__(self, program, gain, pan, low, high, kind, room=40):
        self.program, self.gain, self.pan, self.low, self.high, self.kind, self.room = program, gain, pan, low, high, kind, room


INSTRUMENTS = {
    # name: program, gain, pan (-1 left), lowest, highest, kind, room
    "piano": Instrument(0, 3.7, 0.1, 40, 96, "plucked"),
    "celesta": Instrument(8, 0.9, 0.25, 60, 103, "plucked", 60),
    "glockenspiel": Instrument(9, 1.3, 0.35, 72, 103, "plucked", 60),
    "musicbox": Instrument(10, 0.4, 0.1, 60, 98, "plucked", 60),
    "vibraphone": Instrument(11, 5.3, -0.2, 53, 89, "plucked", 55),
    "marimba": Instrument(12, 1.6, -0.3, 48, 89, "short"),
    "xylophone": Instrument(13, 13.2, 0.35, 65, 96, "short"),
    "dulcimer": Instrument(15, 7.7, -0.3, 50, 84, "plucked"),
    "accordion": Instrument(21, 2.6, -0.2, 53, 89, "held"),
    "harmonica": Instrument(22, -0.3, 0.15, 60, 91, "held", 55),
    "guitar": Instrument(24, -0.1, -0.35, 40, 81, "plucked"),
    "steelguitar": Instrument(25, 0.7, 0.35, 40, 81, "plucked"),
    "bass": Instrument(32, 0.5, 0, 33, 55, "plucked", 15),
    "fiddle": Instrument(110, -0.2, 0.3, 55, 93, "held"),
    "violin": Instrument(40, -0.3, 0.3, 55, 93, "held", 55),
    "viola": Instrument(41, 1.9, 0.2, 48, 79, "held", 55),
    "cello": Instrument(42, -1.7, -0.25, 36, 72, "held", 55),
    "doublebass": Instrument(43, 3.9, -0.1, 28, 55, "held", 30),
    "pizzicato": Instrument(45, 0.6, 0.25, 36, 89, "short", 50),
    "harp": Instrument(46, 0.6, 0.35, 31, 96, "plucked", 60),
    "strings": Instrument(49, -1.4, 0, 45, 88, "held", 70),
    "choir": Instrument(53, -0.8, 0, 48, 79, "held", 80),
    "trumpet": Instrument(59, -0.7, 0.25, 55, 82, "held", 50),
    "trombone": Instrument(57, -2.8, 0.3, 40, 70, "held", 50),
    "tuba": Instrument(58, -1.2, -0.1, 29, 62, "held", 35),
    "horn": Instrument(60, -1.2, -0.3, 41, 77, "held", 70),
    "oboe": Instrument(68, -1.7, 0.15, 58, 89, "held", 50),
    "englishhorn": Instrument(69, 4.1, 0.15, 52, 81, "held", 50),
    "bassoon": Instrument(70, -1.6, -0.25, 34, 72, "held", 45),
    "clarinet": Instrument(71, -4.5, -0.15, 50, 89, "held", 50),
    "piccolo": Instrument(72, -3.8, 0.2, 74, 102, "held", 55),
    "flute": Instrument(73, -3.5, 0.1, 59, 94, "held", 55),
    "recorder": Instrument(74, -3.5, 0.1, 60, 93, "held", 55),
    "panflute": Instrument(75, -1.2, 0.1, 60, 91, "held", 60),
    "whistle": Instrument(78, -5.9, 0.05, 60, 98, "held", 60),
    "ocarina": Instrument(79, -2.6, 0.05, 60, 91, "held", 60),
    "banjo": Instrument(105, 3, 0.35, 48, 86, "plucked", 30),
    "kalimba": Instrument(108, 6.5, -0.2, 55, 89, "short"),
    "steeldrum": Instrument(114, 3.2, 0.25, 55, 89, "plucked"),
    "timpani": Instrument(47, 6, -0.1, 36, 57, "plucked", 50),
}

# Letters of drum patterns: key of General MIDI, strength, pan
DRUMS = {
    "k": (36, 0.75, 0), "s": (38, 0.45, 0), "r": (37, 0.5, 0.1), "h": (42, 0.4, 0.2), "o": (46, 0.35, 0.2), "t": (54, 0.45, 0.3),
    "m": (70, 0.55, 0.35), "c": (69, 0.5, 0.3), "w": (76, 0.5, -0.3), "W": (77, 0.55, -0.3), "g": (81, 0.4, 0.4), "b": (83, 0.45, 0.3),
    "a": (75, 0.5, 0.3), "f": (41, 0.6, 0), "p": (64, 0.55, -0.3), "P": (63, 0.5, -0.25),
}

STRENGTH = {"pp": 0.62, "p": 0.74, "mp": 0.85, "mf": 0.95, "f": 1.05}
STEPS = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}
CHORDS = {
    "": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11), "6": (0, 4, 7, 9), "m6": (0, 3, 7, 9),
    "9": (0, 4, 10, 14), "add9": (0, 4, 7, 14), "sus4": (0, 5, 7), "sus2": (0, 2, 7), "dim": (0, 3, 6), "dim7": (0, 3, 6, 9), "5": (0, 7),
    "7sus4": (0, 5, 7, 10), "m7b5": (0, 3, 6, 10), "aug": (0, 4, 8),
}


class ScoreError(Exception):
    pass


# ---------------------------------------------------------------- reading

def pitch_class(name):
    return (STEPS[name[0].lower()] + name.count("#") - name[1:].count("b")) % 12


class Chord:
    def __init__(self, name):
        match = re.fullmatch(r"([A-G][#b]?)([a-z0-9]*)(?:/([A-G][#b]?))?", name)
        if not match or match[2] not in CHORDS:
            raise ScoreError(f"unknown chord {name}")
        self.name = name
        root = pitch_class(match[1])
        self.classes = [(root + step) % 12 for step in CHORDS[match[2]]]
        self.root = root
        self.fifth = (root + (CHORDS[match[2]][2] if len(self.classes) > 2 else 7)) % 12
        self.third = self.classes[1]
        self.bass = pitch_class(match[3]) if match[3] else root

    def above(self, lowest, count):
        """Its notes from a pitch upwards."""
        return [p for p in range(lowest, lowest + 40) if p % 12 in self.classes][:count]


class Note:
    def __init__(self, at, beats, pitch, marks=""):
        self.at, self.beats, self.pitch, self.marks = at, beats, pitch, marks


def read_notes(text, beats_in_bar, where):
    """Notes of a line, their times in beats."""
    notes, at, length = [], 0.0, 1.0
    for number, bar in enumerate(text.split("|"), 1):
        start = at
        for token in bar.split():
            match = re.fullmatch(r"(r|[a-g](?:#|b)?)([',]*)(16|1|2|4|8)?(\.?)(t?)([*^!~]*)", token)
            if not match:
                raise ScoreError(f"{where}, bar {number}: what is {token}?")
            if match[3]:
                length = 4 / int(match[3]) * (1.5 if match[4] else 1) * (2 / 3 if match[5] else 1)
            if match[1] != "r":
                pitch = 60 + STEPS[match[1][0]] + ("#" in match[1]) - (len(match[1]) > 1 and match[1][1] == "b") \
                    + 12 * match[2].count("'") - 12 * match[2].count(",")
                if "~" in match[6] and notes and notes[-1].pitch == pitch:
                    notes[-1].beats += length
                else:
                    notes.append(Note(at, length, pitch, match[6]))
            at += length
        if abs(at - start - beats_in_bar) > 0.01:
            raise ScoreError(f"{where}, bar {number}: {at - start:g} beats instead of {beats_in_bar:g} in '{bar.strip()}'")
        at = start + beats_in_bar
    return notes, at


def read_chords(text, beats_in_bar):
    """(time in beats, chord); the chords of a bar share it, unless they say how many beats they last (F:2)."""
    chords, at = [], 0.0
    for bar in text.split("|"):
        names = [(name.split(":") + [""])[:2] for name in bar.split()]
        free = beats_in_bar - sum(float(beats) for _, beats in names if beats)
        shared = [name for name, beats in names if not beats]
        for name, beats in names:
            chords.append((at, Chord(name)))
            at += float(beats) if beats else free / len(shared)
    return chords, at


class Section:
    def __init__(self):
        self.lines = {}
        self.chords = []
        self.beats = 0.0


class Piece:
    def __init__(self, name, title):
        self.name, self.title = name, title
        self.tempo, self.beats, self.pulse, self.swing, self.shift = 100.0, 4.0, 1.0, 0.5, 0
        self.sections, self.patterns, self.form = {}, {}, []
        self.short = name.split("_")[0] in SHORT

    def chord_at(self, section, beat):
        times = [at for at, _ in section.chords]
        return section.chords[max(0, bisect.bisect_right(times, beat + 0.001) - 1)][1]


def read_score(path):
    pieces, rows = [], []
    with open(path, encoding="utf-8") as file:
        for line in file:
            line = line.split("//")[0].rstrip()
            if line.startswith((" ", "\t")) and line.strip() and rows:
                rows[-1] += " " + line.strip()
            elif line:
                rows.append(line)
    piece = None
    for row in rows:
        word, _, rest = row.partition(" ")
        rest = rest.strip()
        where = f"{os.path.basename(path)}: {piece.name if piece else ''} {row[:12].strip()}"
        if word == "piece":
            name, _, title = rest.partition(" ")
            piece = Piece(name, title.strip())
            pieces.append(piece)
        elif word in ("tempo", "swing"):
            setattr(piece, word, float(rest))
        elif word == "shift":
            piece.shift = int(rest)
        elif word == "time":
            count, unit = map(int, rest.split("/"))
            piece.beats = count * 4 / unit
            piece.pulse = 1.5 if unit == 8 else 1.0
        elif word in ("pattern", "drums"):
            name, *cells = rest.split()
            piece.patterns[name] = (word, [c for c in cells if c != "|"], cells.count("|") + 1)
        elif word == "play":
            piece.form.append(rest.split())
        else:
            section = piece.sections.setdefault(word, Section())
            line, _, text = rest.partition(" ")
            if line == "chords":
                section.chords, section.beats = read_chords(text, piece.beats)
            else:
                notes, beats = read_notes(text, piece.beats, where)
                section.lines[line] = notes
                if section.chords and abs(beats - section.beats) > 0.01:
                    raise ScoreError(f"{where}: {beats / piece.beats:g} bars over {section.beats / piece.beats:g} bars of chords")
    return pieces


def all_pieces():
    return [piece for name in sorted(os.listdir(SCORES)) if name.endswith(".music") for piece in read_score(os.path.join(SCORES, name))]


# ---------------------------------------------------------------- arranging

class Sounding:
    """A note as it's played; times in beats from the piece's start."""
    def __init__(self, instrument, at, beats, pitch, strength, marks="", line=""):
        self.instrument, self.at, self.beats, self.pitch, self.strength, self.marks, self.line = instrument, at, beats, pitch, strength, marks, line


def voicing(chord, instrument, before, shift):
    """The chord's notes close together, near those that were heard before."""
    lowest_of_all = instrument.low - shift
    middle = (instrument.low + instrument.high) / 2 - 4 if instrument.kind == "held" else max(instrument.low + 6, 55)
    middle -= shift
    target = sum(before) / len(before) if before else middle + 3
    target = 0.75 * target + 0.25 * (middle + 3)
    best = None
    for lowest in range(int(middle) - 9, int(middle) + 8):
        if lowest % 12 not in chord.classes or lowest < lowest_of_all:
            continue
        notes = chord.above(lowest, len(chord.classes))
        distance = abs(sum(notes) / len(notes) - target) + 6 * any(b - a == 1 for a, b in zip(notes, notes[1:]))
        if best is None or distance < best[0]:
            best = (distance, notes)
    return best[1]


def second_voice(piece, section, melody):
    """A voice below the melody: a chord note under long and stressed notes, a third or sixth under the others."""
    result, last = [], None
    for note in melody:
        chord = piece.chord_at(section, note.at)
        stressed = note.beats >= 1 or note.at % piece.pulse < 0.01
        if stressed:
            choices = [note.pitch - k for k in range(3, 10) if (note.pitch - k) % 12 in chord.classes]
        else:
            scale = {0, 2, 4, 5, 7, 9, 11} | set(chord.classes)
            choices = [note.pitch - k for k in (3, 4, 8, 9) if (note.pitch - k) % 12 in scale]
        if not choices:
            choices = [note.pitch - 12]
        pitch = min(choices, key=lambda p: abs(p - last) if last is not None else note.pitch - p)
        last = pitch
        result.append(Note(note.at, note.beats, pitch, note.marks.replace("^", "")))
    return result


def bass_note(instrument, wanted, near, shift):
    """A pitch class where the bass sounds full, not far from the last one."""
    lowest = instrument.low - shift
    candidates = [p for p in range(lowest, lowest + 17) if p % 12 == wanted]
    return min(candidates, key=lambda p: (abs(p - near), p))


def arrange(piece):
    """All notes of all instruments, and the length in beats."""
    sounding, start = [], 0.0
    voices = {}                             # what each instrument's chord was
    for number, (what, *parts) in enumerate(piece.form):
        name, _, bars = what.partition(":")
        section = piece.sections.get(name)
        if section is None:
            raise ScoreError(f"{piece.name}: there is no section {name}")
        first, last = 0.0, section.beats
        if bars:
            from_, _, to = bars.partition("-")
            first, last = (int(from_) - 1) * piece.beats, int(to or from_) * piece.beats
        final = number == len(piece.form) - 1
        strength = 0.95
        for part in parts:
            if part in STRENGTH:
                strength = STRENGTH[part]
                continue
            who, _, line = part.partition("=")
            line, _, loud = line.partition("*")
            loud = strength * float(loud or 1)
            line, octave = (line[:-3], 12) if line.endswith("+12") else (line[:-3], -12) if line.endswith("-12") else (line, 0)
            if line in piece.patterns:
                pattern(piece, section, who, line, octave, loud, start, first, last, final, sounding, voices)
                continue
            instrument = INSTRUMENTS.get(who)
            if instrument is None:
                raise ScoreError(f"{piece.name}: there is no instrument {who}")
            if line == "pad":
                pad(piece, section, who, octave, loud * 0.5, start, first, last, sounding, voices)
                continue
            source, _, below = line.partition(".")
            if source not in section.lines:
                raise ScoreError(f"{piece.name}: section {name} has no line {source} for {who}")
            notes = section.lines[source]
            if below == "below":
                notes = second_voice(piece, section, notes)
                loud *= 0.68
            elif source != "melody":
                loud *= 0.73
            for note in notes:
                if first - 0.001 <= note.at < last - 0.001:
                    sounding.append(Sounding(who, start + note.at - first, note.beats, note.pitch + octave, loud, note.marks, source + below))
        start += last - first
    return sounding, start


def pad(piece, section, who, octave, loud, start, first, last, sounding, voices):
    instrument = INSTRUMENTS[who]
    ends = [at for at, _ in section.chords[1:]] + [section.beats]
    held = {}                               # notes that the next chord has too go on
    for (at, chord), end in zip(section.chords, ends):
        if end <= first + 0.001 or at >= last - 0.001:
            continue
        at, end = max(at, first), min(end, last)
        notes = voicing(chord, instrument, voices.get(who), piece.shift)
        voices[who] = notes
        for pitch in notes:
            before = held.get(pitch)
            if before and abs(before.at + before.beats - (start + at - first)) < 0.01 and before.beats < 2 * piece.beats:
                before.beats += end - at
            else:
                held[pitch] = Sounding(who, start + at - first, end - at, pitch + octave, loud, "", "pad")
                sounding.append(held[pitch])


def chord_end(piece, section, beat):
    """When the chord changes, or the bar ends."""
    bar_end = (beat // piece.beats + 1) * piece.beats
    return min([at for at, _ in section.chords if at > beat + 0.001] + [bar_end])


def pattern(piece, section, who, name, octave, loud, start, first, last, final, sounding, voices):
    kind, cells, bars = piece.patterns[name]
    step = bars * piece.beats / len(cells)
    count = round((last - first) / step)
    if kind == "drums":
        for i in range(count):
            at = i * step
            if final and at >= last - first - piece.beats + 0.01:
                break                       # the last bar is for ringing out
            for letter in cells[i % len(cells)]:
                if letter != ".":
                    sounding.append(Sounding("drums", start + at, step, letter, loud, "", name))
        return
    instrument = INSTRUMENTS.get(who)
    if instrument is None:
        raise ScoreError(f"{piece.name}: there is no instrument {who}")
    for i in range(count):
        at = i * step
        closing = final and at >= last - first - piece.beats - 0.01
        cell = cells[i % len(cells)]
        if closing and abs(at - (last - first - piece.beats)) > 0.01:
            break
        if cell == "." and not closing:
            continue
        chord = piece.chord_at(section, first + at)
        gap = 1                             # until the pattern's next note
        while i + gap < count and cells[(i + gap) % len(cells)] == ".":
            gap += 1
        beats = piece.beats if closing else min(gap * step, chord_end(piece, section, first + at) - first - at)
        if instrument.high <= 55:           # a bass: the chord's root, its third or fifth, or the root's octave
            root = bass_note(instrument, chord.bass, voices.get(who, [instrument.low - piece.shift + 8])[0], piece.shift)
            voices[who] = [root]
            pitch = {"5": bass_note(instrument, chord.fifth, root, piece.shift), "3": bass_note(instrument, chord.third, root, piece.shift), "8": root + 12}.get(cell, root)
            sounding.append(Sounding(who, start + at, beats, (root if closing else pitch) + octave, loud * 0.77, "", name))
            continue
        notes = voices[who] = voicing(chord, instrument, voices.get(who), piece.shift)
        ladder = chord.above(notes[0], 10)
        if closing or cell in ("x", "X"):
            size = max(3, len(notes))
            for k, pitch in enumerate(ladder[:size + (1 if closing else 0)]):
                sounding.append(Sounding(who, start + at, beats, pitch + octave, loud * (0.52 if cell == "x" else 0.64), "s" + str(k if cell == "X" or closing else size - k), name))
            continue
        for letter in cell:
            sounding.append(Sounding(who, start + at, beats, ladder[int(letter) - 1] + octave, loud * 0.67, "", name))


# ---------------------------------------------------------------- playing

class Clock:
    """Beats to seconds: off-beats swing, and the last two bars slow down."""
    def __init__(self, piece, beats):
        self.piece, self.end = piece, beats
        self.slow_from = beats - 2 * piece.beats

    def seconds(self, beat):
        whole, part = divmod(beat + 1e-6, 1)
        swing = self.piece.swing
        if swing != 0.5:
            part = part * swing / 0.5 if part < 0.5 else swing + (part - 0.5) * (1 - swing) / 0.5
        beat = whole + part
        late = max(0.0, beat - self.slow_from)
        return (beat + 0.5 * late * late / (2 * (self.end - self.slow_from)) * 1.0) * 60 / self.piece.tempo


def perform(piece):
    """MIDI messages: (milliseconds, order, bytes). One for each note's start and end, with what makes it breathe."""
    sounding, beats = arrange(piece)
    clock = Clock(piece, beats)
    r = random.Random(piece.name)
    names = list(dict.fromkeys(s.instrument for s in sounding if s.instrument != "drums"))
    if len(names) > 15:
        raise ScoreError(f"{piece.name}: more than 15 instruments")
    channels = {name: i if i < 9 else i + 1 for i, name in enumerate(names)}
    messages = []

    def send(seconds, order, *data):
        messages.append((max(0, round(seconds * 1000)), order, bytes(data)))

    for name, channel in channels.items():
        instrument = INSTRUMENTS[name]
        send(0, 0, 0xC0 | channel, instrument.program)
        for control, value in ((7, round(70 * 10 ** (instrument.gain / 40))), (10, round(64 + 50 * instrument.pan)), (91, instrument.room), (93, 0), (11, 112)):
            send(0, 0, 0xB0 | channel, control, max(0, min(127, value)))
    send(0, 0, 0xB9, 91, 35)
    send(0, 0, 0xB9, 7, 70)

    lead = 0.02 if piece.short else 0.25    # seconds of silence before the first note
    ends = {}
    for s in sorted(sounding, key=lambda s: s.at):
        bar, beat = divmod(s.at, piece.beats)
        accent = 1.0 if beat < 0.01 else 0.94 if abs(beat - piece.beats / 2) < 0.01 else 0.9 if beat % piece.pulse < 0.01 else 0.83
        phrase = 0.94 + 0.1 * math.sin(math.pi * ((bar % 4) + beat / piece.beats) / 4)
        at = lead + clock.seconds(s.at) + max(-0.014, min(0.014, r.gauss(0, 0.005)))
        until = lead + clock.seconds(s.at + s.beats)
        velocity = 92 * s.strength * accent * phrase * r.uniform(0.95, 1.05) * (1.14 if "!" in s.marks else 1)
        if s.instrument == "drums":
            key, strength, _ = DRUMS[s.pitch]
            velocity = max(1, min(120, round(velocity * strength)))
            send(at, 2, 0x99, key, velocity)
            send(at + 0.2, 1, 0x89, key, 0)
            continue
        instrument, channel = INSTRUMENTS[s.instrument], channels[s.instrument]
        pitch = s.pitch + piece.shift
        velocity = max(1, min(120, round(velocity)))
        if s.marks.startswith("s"):         # a strummed chord, from one side to the other
            at += 0.017 * int(s.marks[1:])
        length = until - at
        if instrument.kind == "plucked":
            length = max(length * 1.1, min(1.6, length * 2.5))
        elif instrument.kind == "short":
            length = min(length, 0.35)
        elif "*" in s.marks:
            length = min(length * 0.5, 0.2)
        else:
            length = length * 0.97 if s.beats >= 0.75 else length * 0.93
        if "^" in s.marks:                  # slips up from the note below
            send(at - 0.06, 2, 0x90 | channel, pitch - (1 if (s.pitch - 1) % 12 in (4, 11, 6) else 2), round(velocity * 0.75))
            send(at + 0.005, 1, 0x80 | channel, pitch - (1 if (s.pitch - 1) % 12 in (4, 11, 6) else 2), 0)
        before = ends.get((channel, pitch))
        if before and before[0] > round(at * 1000):                 # the same key again: lift it first
            messages.remove(before)
            send(at - 0.004, 1, *before[2])
        send(at, 2, 0x90 | channel, pitch, velocity)
        messages.append((round((at + length) * 1000), 1, bytes((0x80 | channel, pitch, 0))))
        ends[(channel, pitch)] = messages[-1]
        if instrument.kind == "held" and s.line != "pad" and length > 0.55:
            steps = 8                       # long notes swell, fade and begin to tremble
            for i in range(steps + 1):
                p = i / steps
                send(at + p * length * 0.98, 0, 0xB0 | channel, 11, round(104 + 18 * math.sin(math.pi * min(1, p * 1.15) ** 0.8)))
                send(at + p * length * 0.98, 0, 0xB0 | channel, 1, round(34 * max(0, p - 0.3) / 0.7) if i < steps else 0)
    return sorted(messages, key=lambda m: (m[0], m[1])), lead + clock.seconds(beats)


def midi_file(messages):
    """One tick is a millisecond."""
    track, now = bytearray(b"\x00\xff\x51\x03" + (500000).to_bytes(3, "big")), 0
    for at, _, data in messages:
        delta, now = at - now, at
        packed = [delta & 127]
        while delta := delta >> 7:
            packed.append(delta & 127 | 128)
        track += bytes(reversed(packed)) + data
    track += b"\x00\xff\x2f\x00"
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, 500) + b"MTrk" + struct.pack(">I", len(track)) + track


def run(*command):
    return subprocess.run(command, check=True, capture_output=True, text=True)


def loudness(path, *filters):
    """Integrated, in LUFS."""
    report = run("ffmpeg", "-nostats", "-i", path, "-af", ",".join((*filters, "ebur128")), "-f", "null", "-").stderr
    return float(re.findall(r"I:\s+(-?[\d.]+) LUFS", report)[-1])


WARM = ("highpass=f=42", "equalizer=f=3200:t=q:w=0.8:g=-1.5", "lowpass=f=13500:p=1")


def target(name):
    """farm_day_1 is a piece of the group FarmMusicDay, menu_1 of MusicMenu."""
    place, _, rest = name.partition("_")
    if place in SHORT:
        return SHORT[place], f"music_{name}"
    place = {"wildwest": "WildWest"}.get(place, place.capitalize())
    light = rest.partition("_")[0]
    group = "MusicMenu" if place == "Menu" else f"{place}Music{light.capitalize()}"
    return group, f"music_{name}"


def make(piece):
    messages, seconds = perform(piece)
    group, name = target(piece.name)
    os.makedirs(os.path.join(FOLDER, group), exist_ok=True)
    with tempfile.TemporaryDirectory() as folder:
        midi, wav = os.path.join(folder, "piece.mid"), os.path.join(folder, "piece.wav")
        with open(midi, "wb") as file:
            file.write(midi_file(messages))
        run("fluidsynth", "-ni", "-F", wav, "-T", "wav", "-O", "float", "-r", "44100", "-g", "0.4", "-C", "0", "-R", "1",
            "-o", "synth.reverb.room-size=0.55", "-o", "synth.reverb.damp=0.35", "-o", "synth.reverb.width=0.9", "-o", "synth.reverb.level=0.75",
            SOUND_FONT, midi)
        wanted = next(value for word, value in LOUDNESS.items() if word in piece.name)
        gain = wanted - loudness(wav, *WARM)
        ring = 1.2 if piece.short else 3.0  # the last chord
        length = seconds + ring
        run("ffmpeg", "-y", "-i", wav, "-af", ",".join((*WARM, f"volume={gain:.2f}dB", "alimiter=limit=0.8:level=0:attack=3:release=80", "apad",
            f"atrim=0:{length:.2f}", f"afade=t=out:st={length - ring * 0.7:.2f}:d={ring * 0.7:.2f}")), "-ar", "32000", "-c:a", "libvorbis", "-q:a", QUALITY, "-map_metadata", "-1", "-fflags", "+bitexact",
            "-flags:a", "+bitexact", os.path.join(FOLDER, group, name + ".ogg"))
    return piece.name, length


# ---------------------------------------------------------------- checking

def check(piece):
    """What the ear would stumble over."""
    sounding, beats = arrange(piece)
    problems = []
    clock = Clock(piece, beats)
    length = clock.seconds(beats)
    if not (2 if piece.short else 60) <= length <= (12 if piece.short else 122):
        problems.append(f"{length:.0f} seconds")
    if piece.shift % 12 not in (0, 5, 7):
        problems.append("in a key without C, E or G, the notes of stars and rewards")
    for s in sounding:
        if s.instrument == "drums":
            continue
        instrument = INSTRUMENTS[s.instrument]
        if not instrument.low <= s.pitch + piece.shift <= instrument.high:
            problems.append(f"bar {s.at // piece.beats + 1:.0f}: {s.instrument} can't play {s.pitch + piece.shift} ({s.line})")
    held = sorted((s for s in sounding if s.instrument != "drums" and s.beats >= 0.9), key=lambda s: s.at)
    for i, a in enumerate(held):
        for b in held[i + 1:]:
            if b.at >= a.at + a.beats - 0.01:
                break
            together = min(a.at + a.beats, b.at + b.beats) - b.at
            if together * 60 / piece.tempo >= 0.7 and abs(a.pitch - b.pitch) % 12 == 1 and "pad" not in (a.line, b.line):
                problems.append(f"bar {b.at // piece.beats + 1:.0f}: {a.instrument} {a.line} rubs against {b.instrument} {b.line} for {together:g} beats")
    for name, section in piece.sections.items():
        melody = section.lines.get("melody", [])
        strange = 0
        for note, after in zip(melody, melody[1:] + [None]):
            chord = piece.chord_at(section, note.at)
            if note.at % piece.pulse < 0.01 and note.pitch % 12 not in chord.classes and (note.beats > 1.01 or after is None or abs(after.pitch - note.pitch) > 2):
                problems.append(f"section {name}, bar {note.at // piece.beats + 1:.0f}: the melody's {note.pitch} isn't in {chord.name} and doesn't resolve")
            strange += note.pitch % 12 not in chord.classes
            if after and after.at < note.at + note.beats + 0.01 and abs(after.pitch - note.pitch) > 12:
                problems.append(f"section {name}, bar {note.at // piece.beats + 1:.0f}: a leap of {after.pitch - note.pitch}")
    return length, list(dict.fromkeys(problems))


def main():
    words = sys.argv[1:]
    try:
        pieces = all_pieces()
        if words[:1] == ["--check"]:
            for piece in pieces:
                length, problems = check(piece)
                print(f"{piece.name:18} {length:4.0f} s  {piece.title}")
                for problem in problems:
                    print("    " + problem)
            return
        if words[:1] == ["--midi"]:
            os.makedirs(words[1], exist_ok=True)
            for piece in pieces:
                with open(os.path.join(words[1], piece.name + ".mid"), "wb") as file:
                    file.write(midi_file(perform(piece)[0]))
            return
    except ScoreError as error:
        sys.exit(str(error))
    chosen = [piece for piece in pieces if not words or any(word in piece.name for word in words)]
    with multiprocessing.Pool() as pool:
        for name, length in pool.imap_unordered(make, chosen):
            print(f"{name:18} {length:4.0f} s")


if __name__ == "__main__":
    main()
