"""The live events: each has a sign for the map's edge and a scene for its window."""
from interface import star
from pen import *
from rewards import ORANGE, ground

PIG = ("#ffe0ef", "#ff9cc8", "#e0589c", "#86174f")
SHELL = ("#fff4e8", "#ffb9a0", "#f0745e", "#8f3222")
SAND = ("#fff3c8", "#f6d68a", "#dba94e", "#94621c")
BRONZE = ("#ffd9b0", "#d98a45", "#9c5420", "#5a2c0c")
RIM = "#b9773a"


def plate():
	p = Picture("events/plate", 150, 156)
	p.shadow(disc(75, 74, 67), 6)
	p.path(disc(75, 74, 67), p.down("#fffaf0", "#ffdfae"), "#8a4b1f", 6)
	p.path(disc(75, 74, 60), line="#fff", width=4, opacity=".9")
	p.save()


def pass_line():
	p = Picture("events/line", 22, 216)
	p.path(box(0, 0, 22, 216), p.across("#8fe060", "#4fbf3a", "#2f9a30")).save()


def signs():
	for name, source in (("heart", "pieces/red"), ("butterfly", "pieces/pink-butterfly")):
		Picture("events/" + name, 300, 300).embed(source, 150, 150, 1.16).save()

	p = Picture("events/shell")
	tips = [(128 + 112 * math.sin(math.radians(a)), 172 - 142 * math.cos(math.radians(a))) for a in range(-70, 71, 20)]
	fan = "M128 222L" + f"{n(tips[0][0])} {n(tips[0][1])}" + "".join(f"A25 25 0 0 1 {n(x)} {n(y)}" for x, y in tips[1:]) + "z"
	p.path("M84 184h88l10 44q-54 14-108 0z", p.down(*SHELL[1:3]), SHELL[3], 7)
	p.path(fan, p.ball(*SHELL[:3], cy=.2), SHELL[3], 7)
	for x, y in tips[1:-1]:
		p.path(f"M128 216L{n(x)} {n(y + 4)}", line=SHELL[2], width=5, opacity=".75")
	p.path("M52 96Q70 58 104 46", line="#fff", width=10, opacity=".8")
	p.save()

	p = Picture("events/boat")
	p.embed("rewards/gift-purple", 128, 96, .42)
	p.path("M22 146h212l-34 62H56z", p.down(*WOOD[:3]), WOOD[3], 7)
	p.path("M38 172h180", line=WOOD[2], width=5)
	p.path("M16 204q19-20 38 0t37 0 37 0 37 0 37 0 38 0q0 36-40 36H56q-40 0-40-36z", p.down("#8fe0ff", "#2f9df4"), "#0b3a80", 7)
	p.save()

	p = Picture("events/pumpkin")
	ground(p, 128, 226, 92)
	p.path("M116 74q0-34 16-48l22 10q-14 14-12 38z", p.across(*LEAF[1:3]), LEAF[3], 6)
	for x, w in ((72, 54), (184, 54), (104, 46), (152, 46), (128, 34)):
		p.path(disc(x, 146, w, 78), p.ball(*ORANGE[:3]), ORANGE[3], 6)
	p.path("M144 68q34-34 72-10-30 30-72 10z", p.slant(*LEAF[:3]), LEAF[3], 6)
	p.path("M40 126q6-24 22-34", line="#fff", width=9, opacity=".6")
	p.save()

	p = Picture("events/maple", 120, 120)
	p.path("M60 114V84", line="#7a3408", width=6)
	p.path("M60 6l14 24 14-6-4 30 18-14 4 14 10 2-14 22 6 10-38 2-10-4-10 4-38-2 6-10L4 56l10-2 4-14 18 14-4-30 14 6z",
	       p.slant("#ffd45a", "#f7932e", "#d8401c"), "#8a2c08", 4)
	p.path("M60 86V30M60 84L28 62M60 84l32-22", line="#a8400c", width=3)
	p.save()

	p = Picture("events/sign-bag", 100, 100)
	for line, width in (("#00000040", 15), ("#fff", 8)):
		p.path("M37 34v-4a13 13 0 0 1 26 0v4", line=line, width=width)
	p.path("M26 34h48l7 40q1 9-9 9H28q-10 0-9-9z", "#fff", "#00000040", 7, paint_order="stroke")
	p.path("M24 52q26 14 52 0M50 55v10", line="#00000050", width=5)
	p.save()

	for rank, colours in enumerate((BRONZE, SILVER, GOLD), 1):
		p = Picture(f"events/cup-{rank}")
		ground(p, 128, 234, 70)
		for line, width in ((colours[3], 24), (colours[1], 11)):
			p.path("M66 56H32q-4 66 58 76M190 56h34q4 66-58 76", line=line, width=width)
		p.path("M114 150h28l6 50h-40z", p.across(*colours[:3]), colours[3], 7)
		p.path(box(76, 196, 104, 36, 10), p.down(*WOOD[1:3]), WOOD[3], 7)
		p.path("M62 30h132q4 128-66 132Q58 158 62 30z", p.slant(*colours[:3]), colours[3], 7)
		p.path("M82 48q0 46 12 72", line="#fff", width=10, opacity=".7")
		star(p, 132, 86, 34, ("#fff", colours[0]), colours[3], 5)
		p.save()


def pig(p):
	for x in (150, 330):
		p.path(box(x - 4, 320, 60, 76, 20), PIG[2], PIG[3], 9)
	p.path("M446 220q46-4 40-38t-30-6 40 28", line=PIG[3], width=9)
	p.path("M190 110q-6-62 22-76 40 16 54 60z", PIG[2], PIG[3], 9)
	for x in (116, 296):
		p.path(box(x, 326, 64, 80, 22), p.down(PIG[1], PIG[2]), PIG[3], 9)
	p.path(disc(262, 226, 188, 146), p.ball(*PIG[:3]), PIG[3], 10)
	p.path("M118 134q-16-62 10-84 46 12 68 58z", p.slant(*PIG[:2]), PIG[3], 9)
	p.path("M136 112q-6-26 2-38 20 10 30 28z", PIG[2])
	p.path("M254 108q50-8 94 14", line=PIG[3], width=17)
	p.path("M372 164q30 24 38 62", line="#fff", width=14, opacity=".55")
	p.eyes(122, 196, 192, 23, (-1, 1))
	p.path(disc(226, 252, 28, 18), "#ff5f9e", opacity=".5")
	p.path("M138 306q36 14 60-14", line=PIG[3], width=7)
	p.path(disc(106, 256, 58, 44), p.ball(*PIG[:3]), PIG[3], 9)
	for x in (86, 122):
		p.path(disc(x, 256, 8, 15), PIG[3])


def piggy():
	crack = "L290 90 250 150 300 200 246 256 296 310 256 360 270 440"
	for name, part in (("", None), ("-front", f"M0 0H290{crack}H0z"), ("-back", f"M520 0H290{crack}H520z")):
		p = Picture("events/piggy" + name, 520, 440)
		if part:
			with p.group(clip_path=p.clip(part)):
				pig(p)
		else:
			ground(p, 256, 404, 180)
			pig(p)
		p.save()


class Scene:
	"""A view in a rounded frame, under a sky of these colours."""

	def __init__(self, name, *sky, height=280):
		self.p = Picture("events/scene-" + name, 820, height)
		self.frame, self.sky = box(4, 4, 812, height - 8, 34), sky

	def __enter__(self):
		self.p.add(f'<g clip-path="{self.p.clip(self.frame)}">')
		return self.p.path(self.frame, self.p.down(*self.sky))

	def __exit__(self, *_):
		self.p.add("</g>").path(self.frame, line=RIM, width=6).save()


def cloud(p, x, y, size=1):
	with p.group(transform=f"translate({x} {y})scale({n2(size)})", opacity=".9"):
		p.path("M-60 20a22 22 0 0 1 8-42 32 32 0 0 1 60-10 26 26 0 0 1 42 16 19 19 0 0 1 6 36z", "#fff")


def hills(p, far, near):
	p.path("M0 200q150-70 320-16t500-20v120H0z", far)
	p.path("M0 236q220-44 420-4t400-14v70H0z", near)


def blossom(p, x, y, colour, r=11):
	p.path(f"M{x} {y}q4 30-2 70", line=LEAF[2], width=5)
	for cx, cy in arc_points(x, y, r * 1.25, 5):
		p.path(disc(cx, cy, r), colour)
	p.path(disc(x, y, r * .8), "#ffd12e")


def hearts():
	with Scene("hearts", "#ffb9cf", "#fff0dc") as p:
		for place in ((110, 70, 1), (700, 60, .8), (520, 150, .6)):
			cloud(p, *place)
		hills(p, "#bfe68a", "#86cf5c")
		for x, y, size, turn in ((190, 136, .36, -16), (630, 132, .38, 14), (292, 92, .5, -10), (530, 86, .5, 10), (410, 96, .7, 0)):
			p.path(f"M{x} {y + 30}Q{n((x + 410) / 2)} 230 410 262", line="#fff", width=3)
			p.embed("pieces/red", x, y, size, turn)
		for x, y in ((50, 226), (120, 246), (250, 240), (590, 246), (690, 230), (770, 244)):
			blossom(p, x, y, "#fff", 8)


def butterflies():
	with Scene("butterflies", "#7fd2f8", "#e6f9ff") as p:
		cloud(p, 120, 60)
		cloud(p, 690, 80, 1.1)
		hills(p, "#a9e07c", "#6cc24c")
		p.path("M40 150q70 60 150-10t150 20 200-30 220 30", line="#fff", width=4, stroke_dasharray="2 14")
		for i, x in enumerate(range(40, 820, 74)):
			blossom(p, x, 226 + 22 * (i % 2), ("#fff", "#ff8fc8", "#c79bff")[i % 3])
		for colour, x, y, size, turn in (("yellow", 200, 120, .44, -20), ("blue", 610, 112, .48, 18), ("pink", 410, 106, .7, -6)):
			p.embed(f"pieces/{colour}-butterfly", x, y, size, turn)


def seaside():
	with Scene("seaside", "#62c6f6", "#e2f8ff", "#e2f8ff") as p:
		p.path(disc(400, 112, 54), "#fff3a0")
		cloud(p, 290, 56, .8)
		cloud(p, 560, 48, .6)
		p.path(box(0, 116, 820, 170), p.down("#1f9be0", "#7fe6e6", "#7fe6e6"))
		p.path("M350 132h100M372 148h56M250 156h50M520 140h60", line="#fff", width=5, opacity=".7")
		p.path("M492 112h54l-10 13h-34z", "#e2483c").path("M516 108V58l30 50z", "#fff").path("M511 108V72l-18 36z", "#ffe9b0")
		p.path("M-10 190q100-24 210 0t210 0 210 0 210-6v110H-10z", p.down(*SAND[:2]), "#fff", 12)
		with p.group(transform="rotate(-10 130 240)"):
			p.path("M130 60v184", line=WOOD[2], width=8)
			p.path("M30 116a100 76 0 0 1 200 0q-33-14-66 0-34-14-68 0-33-14-66 0z", "#f2544a", "#8a1a1c", 5)
			p.path("M130 42q-34 24-34 72 34-12 68 0 0-48-34-72z", "#fff")
		p.path("M690 112V64", line=WOOD[3], width=4).path("M692 64l36 12-36 12z", "#f2544a")
		for x, y, w in ((660, 110, 60), (604, 156, 48), (728, 156, 48), (636, 186, 108)):
			step = w / 5
			p.path(f"M{x} 246V{y}" + f"h{n(step)}v10h{n(step)}v-10" * 2 + f"h{n(step)}V246z", p.across(*SAND[:3]), SAND[3], 4)
		p.path("M674 246v-18a16 16 0 0 1 32 0v18z", SAND[3])
		for x, y, size, turn in ((290, 236, .24, -18), (500, 240, .2, 20), (400, 216, .42, 0)):
			p.embed("events/shell", x, y, size, turn)


def autumn():
	with Scene("autumn", "#ffc877", "#fff3d6") as p:
		p.path(disc(410, 170, 90), "#fffbe0", opacity=".8")
		hills(p, "#e8b552", "#c9903a")
		for x, size, colour in ((190, .7, "#ffc23a"), (640, .75, "#f7932e"), (70, 1.05, "#e8622a"), (760, 1, "#d8482a")):
			with p.group(transform=f"translate({x} 240)scale({n2(size)})"):
				p.path(box(-11, -110, 22, 112, 6), WOOD[2])
				for cx, cy, r in ((-44, -118, 46), (44, -118, 46), (0, -160, 58), (0, -112, 40)):
					p.path(disc(cx, cy, r), colour)
				p.path(disc(-18, -176, 24, 16), "#fff", opacity=".22")
		for x, y, size, turn in ((290, 60, .4, -30), (530, 48, .34, 40), (570, 120, .28, -10), (250, 132, .26, 70)):
			p.embed("events/maple", x, y, size, turn)
		p.embed("rewards/gift-green", 306, 208, .3, -6).embed("rewards/gift-red", 514, 206, .32, 5)
		p.embed("events/pumpkin", 410, 188, .66)


def podium():
	with Scene("podium", "#7a4fd8", "#d79bf5") as p:
		for i in range(12):
			p.path("M410 300l-50-500h100z", "#fff", opacity=".12", transform=f"rotate({i * 18 - 99} 410 300)")
		for i, (x, y) in enumerate(((60, 60), (130, 150), (200, 44), (330, 30), (700, 170), (760, 70), (50, 220), (770, 230))):
			p.path(box(x, y, 18, 10, 3), ("#ffd12e", "#6fe06a", "#ff7ac8", "#7fd8ff")[i % 4], transform=f"rotate({i * 47} {x} {y})")
		for rank, (x, top, size) in enumerate(((250, 244, .46), (410, 214, .56), (570, 184, .66)), 1):
			p.path(box(x - 80, top, 160, 120, 10), p.down("#fffaf0", "#ffdfae"), "#8a4b1f", 5)
			p.embed(f"events/cup-{rank}", x, top - 108 * size, size)


def river():
	height = 1090
	with Scene("river", "#7fdcf4", "#2f9de8", height=height) as p:
		for i in range(16):
			p.path(f"M{120 + i * 263 % 520} {40 + i * 66}q16-12 32 0t32 0", line="#fff", width=5, opacity=".45")
		for turn in ("", f"rotate(180 410 {height // 2})"):
			with p.group(transform=turn or None):
				bank = "M-20-20H40" + "q40 95 0 190t0 190" * 3 + "H-20z"
				p.path(bank, "#7ccb55", SAND[1], 18)
				for y in (90, 470, 850):
					for x, r in ((8, 34), (26, 22)):
						p.path(disc(x, y + x * 2, r), LEAF[1], LEAF[2], 3)
					for cx, cy in arc_points(18, y + 300, 8, 5):
						p.path(disc(cx, cy, 6), "#fff")

	for name, colours in (("near", ("#ffe2a0", "#eeb158", "#bd7a2c", WOOD[3])), ("next", WOOD), ("far", ("#c9b296", "#a08668", "#77604a", "#463524"))):
		p = Picture("events/raft-" + name, 680, 270)
		p.path(box(6, 20, 668, 244, 70), "#fff", opacity=".4")
		for i in range(4):
			p.path(box(26 + i % 2 * 12, 22 + i * 54, 616, 56, 26), p.down(*colours[:3]), colours[3], 5)
			p.path(f"M{130 + i * 97 % 220} {46 + i * 54}h70m110 8h90", line=colours[2], width=3, opacity=".6")
		for x in (66, 612):
			p.path(f"M{x} 22v218", line=colours[3], width=16).path(f"M{x} 22v218", line="#f6e3b4", width=9, stroke_dasharray="9 11")
		p.save()


def night():
	with Scene("night", "#2c2a72", "#7a58c0", height=900) as p:
		for i in range(26):
			p.path(disc(30 + i * 173 % 770, 24 + i * 97 % 260, 2 + i % 3), "#fff6c0")
		p.path(disc(130, 110, 58), "#fff6c0")
		p.path("M0 300q200-110 420-40t400-60v700H0z", "#44539c")
		p.path("M0 520q240-110 460-30t360-20v430H0z", "#3d7a8c")
		p.path("M0 740q260-90 480-20t340-30v210H0z", "#3f9a7c")
		for x, y in ((60, 470), (760, 660), (700, 860), (110, 320), (770, 420)):
			p.path(f"M{x} {y - 130}l34 60h-18l34 62h-100l34-62h-18z", "#23485e")


def draw():
	for part in (plate, pass_line, signs, piggy, hearts, butterflies, seaside, autumn, podium, river, night):
		part()
