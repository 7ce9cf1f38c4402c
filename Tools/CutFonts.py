#!/usr/bin/python3
"""Cuts the fonts of languages with letters of their own down to the letters that their texts use.

Run it after a text brought a letter that the game can't draw (a test says so), and commit the fonts.
Needs: apt-get install fonttools python3-brotli npm
"""
import glob
import os
import re
import subprocess
import tempfile

from fontTools import merge, subset
from fontTools.ttLib import TTFont

ROOT = os.path.dirname(os.path.dirname(os.path.abspath(__file__)))
TEXTS = ROOT + "/Assets/Resources/Localization/"
FONTS = ROOT + "/Assets/Fonts/"

# Taiwan sets its full stops and commas in the middle, China and Japan in the lower corner.
CORNER_MARKS = "、。，．：；！？"

# A file in Assets/Fonts: the language whose texts it draws, and the packages that its letters come from,
# each with the weight and, where it gives only some, these letters.
CUTS = {
    "Cyrillic-Big": ("ru", [("m-plus-rounded-1c", 900)]),
    "Cyrillic-Small": ("ru", [("nunito", 800)]),
    "Thai-Big": ("th", [("mitr", 600)]),
    "Thai-Small": ("th", [("mali", 700)]),
    "Japanese-Big": ("ja", [("mochiy-pop-one", 400)]),
    "Japanese-Small": ("ja", [("m-plus-rounded-1c", 800)]),
    "Korean": ("ko", [("jua", 400)]),
    "ChineseSimplified-Big": ("zh", [("m-plus-rounded-1c", 900, CORNER_MARKS), ("chiron-goround-tc", 900)]),
    "ChineseSimplified-Small": ("zh", [("m-plus-rounded-1c", 800, CORNER_MARKS), ("chiron-goround-tc", 700)]),
    "ChineseTraditional-Big": ("zh_TW", [("chiron-goround-tc", 900)]),
    "ChineseTraditional-Small": ("zh_TW", [("chiron-goround-tc", 700)]),
}
VERSION = "5.3.0"

# Whatever the language, names and addresses may have these.
ALWAYS = set(range(0x20, 0x7F)) | set(range(0xA0, 0x100)) | set(map(ord, "–—‘’“”„…•€™"))
# Small alphabets stay whole. The others get the letters of dates, which no text has.
ALPHABETS = {
    "ru": "".join(map(chr, range(0x410, 0x450))) + "Ёё",
    "th": "".join(map(chr, [*range(0xE01, 0xE3B), *range(0xE3F, 0xE5C)])),
    "ja": "".join(map(chr, [*range(0x3041, 0x3097), *range(0x30A1, 0x30FD)])) + "年月日曜火水木金土時分秒",
    "ko": "년월일요화수목금토시분초오전후",
    "zh": "年月日星期一二三四五六时分秒",
    "zh_TW": "年月日星期一二三四五六時分秒",
}
# Puts the vowels and tones of Thai in their places.
MARKS = ["ccmp", "mark", "mkmk"]


def letters_of(language):
    """All letters behind the first equals sign of each line, small and capital."""
    letters = ALWAYS | set(map(ord, ALPHABETS[language]))
    with open(TEXTS + language + ".txt", encoding="utf-8") as file:
        for line in file:
            text = re.sub(r"\\u([0-9a-fA-F]{4})", lambda m: chr(int(m[1], 16)), line.partition("=")[2])
            letters.update(map(ord, text), *(map(ord, c.upper()) for c in text))
    if 0x0E33 in letters:                   # SARA AM is drawn as two, so that a tone fits between
        letters |= {0x0E32, 0x0E4D}
    return {c for c in letters if c >= 0x20 and c != 0x200B}


def cut(sources, letters, path):
    """Sources are files with the letters to take from each: the packages have a font in many small files."""
    options = subset.Options()
    options.hinting = False
    options.notdef_outline = True
    options.drop_tables += ["vhea", "vmtx", "VORG", "BASE", "STAT", "meta"]
    wanted = set(letters)
    with tempfile.TemporaryDirectory() as folder:
        parts = []
        for name, given in sources:
            font = TTFont(name)
            here = wanted & set(font.getBestCmap()) & (set(map(ord, given)) or wanted)
            if not here:
                continue
            wanted -= here
            options.layout_features = MARKS if any(0xE00 <= c < 0xE80 for c in here) else []
            cutter = subset.Subsetter(options)
            cutter.populate(unicodes=here)
            cutter.subset(font)
            font.flavor = None
            parts.append(f"{folder}/{len(parts)}.ttf")
            font.save(parts[-1])
        font = merge.Merger().merge(parts) if len(parts) > 1 else TTFont(parts[0])
        font["name"].names = [entry for entry in font["name"].names if entry.nameID in (0, 1, 2, 4, 6, 13, 14)]
        font.save(path)
    return {chr(c) for c in wanted if c not in ALWAYS}


def main():
    with tempfile.TemporaryDirectory() as folder:
        packages = sorted({f"@fontsource/{source[0]}@{VERSION}" for _, sources in CUTS.values() for source in sources})
        subprocess.run(["npm", "install", "--silent", "--no-audit", "--no-fund", "--prefix", folder, *packages], check=True)
        for name, (language, packages) in CUTS.items():
            sources = []
            for package, weight, *given in packages:
                files = sorted(glob.glob(f"{folder}/node_modules/@fontsource/{package}/files/*-{weight}-normal.woff2"))
                sources += [(file, "".join(given)) for file in files]
            path = FONTS + name + ".ttf"
            missing = "".join(sorted(cut(sources, letters_of(language), path)))
            print(f"{name}: {os.path.getsize(path) // 1024} KB", "without " + missing if missing else "")


if __name__ == "__main__":
    main()
