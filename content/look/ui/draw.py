#!/usr/bin/env python3
"""Writes the parts of the user interface, and slices.tsv with the insets of those that the game stretches."""
import controls, grades, ui

for part in (ui, controls, grades):
    part.files()
with open(f"{ui.HERE}/slices.tsv", "w") as file:
    file.write("name\tleft\ttop\tright\tbottom\tedge_left\tedge_top\tedge_right\tedge_bottom\n")
    file.writelines("\t".join(map(str, row)) + "\n" for row in ui.SLICES)
