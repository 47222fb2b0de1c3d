"""Draws pictures that resources/art lacks:

	python3 tools/draw blocks/crate    one by its name
	python3 tools/draw blocks          all that are missing in a folder
	python3 tools/draw map             also leads the map's trail to the last level

What is there stays as it is, since somebody may have drawn it anew by hand. Remove it first to have it drawn again."""
import importlib
import os
import sys

import pen

DRAWN_BY = {"loading": "figures", "profile": "portraits"}

if len(sys.argv) < 2 or sys.argv[1].startswith("-"):
	sys.exit(__doc__)
for pen.asked in sys.argv[1:]:
	folder = pen.asked.split("/")[0]
	if not os.path.isdir(os.path.join(pen.ART, folder)):
		sys.exit(f"There is no folder {folder} in resources/art")
	if os.path.exists(pen.path_of(pen.asked)):
		sys.exit(f"{pen.asked} is there, and stays as it is. Remove it first to have it drawn again")
	importlib.import_module(DRAWN_BY.get(folder, folder)).draw()
	if "/" in pen.asked and not os.path.exists(pen.path_of(pen.asked)):
		sys.exit(f"Nothing here draws {pen.asked}")
