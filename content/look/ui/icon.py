#!/usr/bin/env python3
"""Creates the icon of the Windows program in all sizes. Run it after changing app-icon.svg."""
import os, struct, sys, tempfile

os.chdir(os.path.dirname(os.path.abspath(__file__)))
sys.path.append("..")
from kit import png

pngs = []
with tempfile.TemporaryDirectory() as folder:
    for size in (16, 32, 48, 256):
        png(open("app-icon.svg").read(), f"{folder}/icon.png", size)
        pngs.append((size, open(f"{folder}/icon.png", "rb").read()))
place = 6 + 16 * len(pngs)
with open("app-icon.ico", "wb") as file:
    file.write(struct.pack("<3H", 0, 1, len(pngs)))
    for size, png in pngs:
        file.write(struct.pack("<4B2H2I", size % 256, size % 256, 0, 0, 1, 32, len(png), place))
        place += len(png)
    file.writelines(png for _, png in pngs)
