"""What a level asks for, as small calm pictures for the panels: the board's own art without its
shadow, or a sign of its own where the board's picture would be too large or too busy."""
import re

from pen import *
from pieces import SHAPES

SAME = {
	"blue": "pieces/blue", "red": "pieces/red", "green": "pieces/green", "pink": "pieces/pink", "yellow": "pieces/yellow", "white": "pieces/white",
	"crate": "blocks/crate-2", "soft-rock": "blocks/soft-rock-2", "hard-rock": "blocks/hard-rock-2", "lily": "pieces/lily-1", "lily-hard": "pieces/lily-hard-1",
	"fire": "blocks/fire", "skull": "blocks/skull-2", "ghost": "blocks/ghost-3", "ghost-purple": "blocks/ghost-purple-3", "bat": "blocks/bat-3",
	"eye": "blocks/eye-open", "furball": "blocks/furball-2", "spider": "blocks/spider-2", "angry": "blocks/angry-rock-2", "web": "blocks/web-2",
	"penguin": "blocks/penguin-stand-2x2", "penguin-crown": "blocks/penguin-crown-2x2", "penguin-crown-tall": "blocks/penguin-crown-2x3",
	"gift": "pieces/gift-0", "gem": "blocks/gem-1", "dirt": "pieces/dirt", "egg": "blocks/egg-box-3", "mail": "blocks/mailbox-hit",
	"fruit": "pieces/fruit-banana", "puzzle": "blocks/puzzle-mystery-solved", "tortoise": "blocks/tortoise-2", "crab": "blocks/crab-3",
}


def calm(name, source):
	text = open(os.path.join(ART, source + ".svg")).read()
	text = re.sub(r'<[^<>]*fill="#1a1030" opacity[^<>]*/>\n', "", text)
	if "url(#soft)" not in text:
		text = re.sub(r'<filter id="soft".*?</filter>', "", text)
	text = re.sub(r'width="\d+" height="\d+"', 'width="256" height="256"', text, count=1)
	file = os.path.join(ART, f"goals/{name}.svg")
	os.makedirs(os.path.dirname(file), exist_ok=True)
	if not os.path.exists(file) or open(file).read() != text:
		open(file, "w").write(text)


def draw():
	for name, source in SAME.items():
		calm(name, source)

	p = Picture("goals/leaves")
	for turn, colours in ((-42, ("#b9e86a", "#4f9a4a", "#23653c", "#0e3a24")), (42, ("#ffd08a", "#d0863a", "#8a4a1c", "#4a2208")), (0, LEAF)):
		with p.group(transform=f"translate(128 236)rotate({turn})scale({.78 if turn else .98})translate(-128 -228)"):
			p.path("M128 226C60 176 58 90 128 18 198 90 196 176 128 226z", p.slant(*colours[:3]), colours[3], 8)
			p.path("M128 230V56M128 170l-34-28M128 170l34-28M128 122l-28-24M128 122l28-24", line=colours[3], width=6, opacity=".7")
	p.save()

	p = Picture("goals/leaves-spread")
	p.path("M128 132Q136 196 168 238", line="#3f5a14", width=17)
	for turn in (0, 120, 240):
		p.path("M128 132C70 104 70 30 104 24 120 22 128 36 128 44 128 36 136 22 152 24 186 30 186 104 128 132z", p.slant("#d6f08a", "#93bd34", "#56801c"), "#34500c", 8,
		       transform=f"rotate({turn} 128 132)" if turn else None)
	p.path("M128 132V70M128 132l52 30M128 132l-52 30", line="#34500c", width=6, opacity=".6")
	p.save()

	p = Picture("goals/colour-crate")
	p.path(box(14, 14, 228, 228, 24), p.slant(*WOOD[:3]), WOOD[3], 8)
	p.path(box(44, 44, 168, 168, 14), "#fffaf0", WOOD[3], 6)
	for colour, (x, y) in zip(("blue", "red", "green", "yellow"), ((88, 88), (168, 88), (88, 168), (168, 168))):
		with p.group(transform=f"translate({n(x - 128 * .3)} {n(y - 128 * .3)})scale(.3)"):
			p.path(SHAPES[colour], HUES[colour][1], HUES[colour][3], 20)
	p.save()

	p = Picture("goals/bomb")
	p.path("M170 82C178 50 190 40 210 44", line=WOOD[3], width=16)
	p.path("M170 82C178 50 190 40 210 44", line=WOOD[0], width=7)
	p.path(poly([q for pair in zip(arc_points(216, 40, 32, 7), arc_points(216, 40, 14, 7, -90 + 180 / 7)) for q in pair]), "#ffe14a", "#d9480f", 6)
	p.path(disc(118, 148, 92), p.ball("#b9bfd6", "#4a5072", "#1a1c36"), "#0c0e22", 8)
	p.path("M54 120q12-36 44-44", line="#fff", width=14, opacity=".8")
	p.save()

	p = Picture("goals/flower")
	for turn, colour in zip(range(0, 360, 72), ("red", "yellow", "green", "blue", "pink")):
		light, middle, dark, outline = HUES[colour]
		p.path("M128 128C84 100 84 22 128 12 172 22 172 100 128 128z", middle, outline, 8, transform=f"rotate({turn} 128 128)" if turn else None)
	p.path(disc(128, 128, 38), p.ball("#fff6a8", "#ffc61a", "#d97a05"), "#7a4300", 8)
	p.save()

	p = Picture("goals/snake")
	skin = ("#ffe27a", "#f2a52e", "#b8620a", "#5e2c00")
	p.path("M60 216H176Q218 216 218 178T176 142H112", line=skin[3], width=62)
	p.path("M60 216H176Q218 216 218 178T176 142H112", line=skin[1], width=46)
	p.path("M74 216H176Q218 216 218 178T176 142", line="#c8451a", width=13, stroke_dasharray="2 34")
	p.path(disc(96, 96, 78, 70), p.body(*skin[:3]), skin[3], 8)
	p.eyes(66, 126, 78, 24)
	p.path("M70 124q26 20 52 0", line=skin[3], width=9)
	p.save()

	p = Picture("goals/random")
	for i, colour in enumerate(("red", "yellow", "green", "blue", "pink", "white")):
		(x1, y1), (x2, y2) = arc_points(128, 128, 112, 6)[i], arc_points(128, 128, 112, 6)[(i + 1) % 6]
		p.path(f"M128 128L{n(x1)} {n(y1)}A112 112 0 0 1 {n(x2)} {n(y2)}z", HUES[colour][1])
	p.path(disc(128, 128, 112), line="#37146b", width=10)
	p.text(128, 188, 170, "?", "#fff", "#37146b")
	p.save()
