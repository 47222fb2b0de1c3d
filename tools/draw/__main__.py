"""Draws the board's pictures into resources/art: python3 tools/draw [folder ...]"""
import importlib
import os
import sys

for folder in sys.argv[1:] or ("pieces", "board", "blocks", "goals", "effects", "backgrounds", "interface", "items", "map", "figures"):
	if os.path.exists(os.path.join(os.path.dirname(__file__), folder + ".py")):
		importlib.import_module(folder).draw()
