"""Makes the headline font: the scripts of Nunito Black that the game needs, in one file.

    npm pack @fontsource/nunito && tar xzf fontsource-nunito-*.tgz
    python3 content/fonts/make.py package/files resources/Fonts/Nunito-Black.ttf

Needs the packages python3-fonttools and python3-brotli."""
import pathlib
import sys
import tempfile

from fontTools.merge import Merger
from fontTools.ttLib import TTFont

SCRIPTS = "latin", "latin-ext", "cyrillic", "cyrillic-ext", "vietnamese"
# The parts disagree in these, and the game reads none of them.
UNUSED = "GSUB", "GDEF", "meta", "STAT", "gasp"

source, target = sys.argv[1:]
with tempfile.TemporaryDirectory() as folder:
    parts = []
    for script in SCRIPTS:
        part = TTFont(pathlib.Path(source) / f"nunito-{script}-900-normal.woff2", recalcTimestamp=False)
        part.flavor = None
        for table in UNUSED:
            if table in part:
                del part[table]
        parts.append(f"{folder}/{script}.ttf")
        part.save(parts[-1])
    font = Merger().merge(parts)
    # The same file each time.
    font.recalcTimestamp = False
    font["head"].created = font["head"].modified = part["head"].modified
    font.save(target)
