"""Draws the game's pictures into resources/art: python3 tools/draw [folder ...]"""
import importlib
import sys

for folder in sys.argv[1:] or ("pieces", "interface", "board", "blocks", "goals", "effects", "backgrounds", "items", "map", "figures", "portraits", "rewards", "events"):
	importlib.import_module(folder).draw()
