"""Makes the shipped font files out of free ones, with only the letters that the game's languages need.

Needs: npm, python3-fonttools with python3-brotli, and Debian's fonts-noto-cjk. Run it in this folder.
"""
import subprocess
import tempfile
from pathlib import Path

from fontTools import merge, subset
from fontTools.ttLib import TTFont

OUT = Path(__file__).resolve().parents[2] / "src/Engine/Text/Fonts"

# file -> (package, weight); the packages hold a family in pieces by script.
EUROPEAN = {
    "Onest-Medium.ttf": ("onest", 500),
    "Onest-Bold.ttf": ("onest", 700),
    "Unbounded.ttf": ("unbounded", 400),
}
SCRIPTS = ("latin", "latin-ext", "cyrillic")
FEATURES = ["kern", "mark", "mkmk", "ccmp", "locl", "tnum", "liga"]


def drop(font, unicodes, path):
    options = subset.Options(layout_features=FEATURES, name_IDs=["*"], notdef_outline=True, hinting=False)
    subsetter = subset.Subsetter(options)
    subsetter.populate(unicodes=unicodes)
    subsetter.subset(font)
    font.save(path)
    print(path.name, path.stat().st_size // 1024, "KiB,", len(font.getBestCmap()), "letters")


def european(work):
    subprocess.run(["npm", "install", "--silent", "--prefix", work]
                   + sorted({f"@fontsource/{package}" for package, _ in EUROPEAN.values()}), check=True)
    wanted = [*range(0x20, 0x7F), *range(0xA0, 0x250), *range(0x400, 0x460), 0x490, 0x491, 0x218, 0x219, 0x21A, 0x21B,
              *range(0x2010, 0x2028), 0x2030, 0x2032, 0x2033, 0x2039, 0x203A, 0x20AC, 0x2116, 0x2122,
              *range(0x2190, 0x2194), 0x2212, 0x221E, 0x00D7]
    for name, (package, weight) in EUROPEAN.items():
        pieces = []
        for script in SCRIPTS:
            font = TTFont(f"{work}/node_modules/@fontsource/{package}/files/{package}-{script}-{weight}-normal.woff2")
            font.flavor = None
            pieces.append(f"{work}/{package}-{script}.ttf")
            font.save(pieces[-1])
        drop(merge.Merger().merge(pieces), wanted, OUT / name)
        licence = Path(f"{work}/node_modules/@fontsource/{package}/LICENSE").read_text()
        (OUT / f"{package.capitalize()}-LICENCE.txt").write_text(licence)


def letters_of(encoding, rows):
    """The letters in those rows of a 94 x 94 national character set."""
    for row in rows:
        for cell in range(1, 95):
            try:
                yield ord(bytes([row + 0xA0, cell + 0xA0]).decode(encoding))
            except UnicodeDecodeError:
                pass


def east_asian():
    letters = {*range(0x20, 0x7F), *letters_of("gb2312", range(16, 88)), *range(0xAC00, 0xD7A4),
               *range(0x3000, 0x3020), *range(0xFF00, 0xFF60), *range(0x3131, 0x3164), *range(0x2010, 0x2028), 0xB7}
    font = TTFont("/usr/share/fonts/opentype/noto/NotoSansCJK-Regular.ttc", fontNumber=2)
    assert "SC" in font["name"].getDebugName(1), font["name"].getDebugName(1)
    copyright = font["name"].getDebugName(0)
    drop(font, letters, OUT / "NotoSansCJK.otf")
    # The same licence as the others, under its own copyright line.
    _, terms = (OUT / "Onest-LICENCE.txt").read_text().split("\n", 1)
    (OUT / "NotoSansCJK-LICENCE.txt").write_text(f"{copyright}\n{terms}")


if __name__ == "__main__":
    OUT.mkdir(parents=True, exist_ok=True)
    with tempfile.TemporaryDirectory() as folder:
        european(folder)
    east_asian()
