"""The companions: four animals in three dresses each, drawn in parts that a figure's clips move.

Every animal has the same parts of the same size, so that one figure carries them all: tail, two feet,
body, two arms (drawn for the left side of the picture), head with open and closed eyes, and hats."""
from interface import star
from pen import *

# Light, middle, dark, line; then the belly.
COATS = {
	"otter": (("#e0a878", "#a9683c", "#6e3d20", "#432110"), "#f6dcb8"),
	"rabbit": (("#ffffff", "#efe6f2", "#b8a6c8", "#6a5480"), "#ffe3ee"),
	"fox": (("#ffc08a", "#f07a2c", "#b04812", "#6a2608"), "#fff4e2"),
	"owl": (("#cbb8f4", "#8a72d4", "#543f9c", "#32235f"), "#efe6ff"),
}
# A scarf's light and dark, and what stands on the head.
DRESSES = {
	1: (None, None),
	2: (("#8fdcff", "#2f7fd8", "#123f78"), "cap"),
	3: (("#ffb3a1", "#d8332e", "#6d0716"), "crown"),
}
NAMES = tuple(COATS)


def tail(name, coat, belly):
	p = Picture(f"figures/{name}-tail", 160, 160)
	light, middle, dark, line = coat
	if name == "otter":
		p.path("M140 30Q60 40 30 130 60 152 78 130 100 84 150 74z", p.slant(*coat[:3]), line, 6)
	elif name == "rabbit":
		p.path("M80 46q16-20 34-6 24 0 18 24 16 18-4 34-6 24-30 18-18 16-34-2-24 2-22-24-14-18 4-32 2-22 34-12z", p.slant("#fff", "#fff", light), line, 6)
	elif name == "fox":
		p.path("M148 118Q84 150 40 104 6 60 34 14 50 44 96 46 146 56 148 118z", p.slant(*coat[:3]), line, 6)
		p.path("M34 14Q50 44 78 45 66 66 28 74 14 44 34 14z", belly, line, 5)
	else:
		for turn in (-24, 0, 24):
			p.path("M80 20Q104 80 80 140 56 80 80 20z", p.slant(*coat[:3]), line, 5, transform=f"rotate({turn + 12} 80 20)")
	p.save()


def foot(name, coat):
	p = Picture(f"figures/{name}-foot", 100, 70)
	colours = ("#ffd970", "#f5a01e", "#b86608", "#6a3a04") if name == "owl" else coat
	p.path("M14 52Q8 20 46 16 88 14 90 50 88 62 52 62 18 62 14 52z", p.slant(*colours[:3]), colours[3], 6)
	p.path("M36 60V46M60 60V46", line=colours[3], width=5, opacity=".7")
	p.save()


def body(name, coat, belly, dress, number):
	p = Picture(f"figures/{name}-body-{number}", 200, 230)
	light, middle, dark, line = coat
	d = "M100 18C150 18 176 84 176 142 176 196 146 216 100 216S24 196 24 142C24 84 50 18 100 18z"
	p.path(d, p.ball(light, middle, dark), line, 7)
	p.path("M100 78c32 0 46 34 46 66s-18 54-46 54-46-22-46-54 14-66 46-66z", belly, opacity=".92")
	if name == "owl":
		for y in (108, 134, 160):
			p.path(f"M70 {y}q10 12 20 0 10 12 20 0 10 12 20 0", line=middle, width=5)
	if dress:
		light, dark, line = dress
		p.path("M44 50Q100 88 156 50L164 76Q100 116 36 76z", p.down(light, dark), line, 6)
		p.path("M122 78L152 134 124 146 104 88z", p.down(light, dark), line, 6)
	p.save()


def arm(name, coat):
	p = Picture(f"figures/{name}-arm", 90, 140)
	light, middle, dark, line = coat
	if name == "owl":
		p.path("M66 12C20 20 6 80 26 130 40 122 46 118 50 122 58 108 62 106 66 108 82 70 84 30 66 12z", p.slant(light, middle, dark), line, 6)
		p.path("M36 66q10 10 20 0M32 90q10 10 20 0", line=line, width=5, opacity=".5")
	else:
		p.path("M58 12Q82 16 78 46 74 96 50 126 28 138 16 116 14 92 30 60 38 16 58 12z", p.slant(light, middle, dark), line, 6)
	p.save()


def head(name, coat, belly, asleep):
	p = Picture(f"figures/{name}-head" + ("-shut" if asleep else ""), 260, 280)
	light, middle, dark, line = coat
	fill = p.ball(light, middle, dark)
	for side in (1, -1):
		with p.group(transform=None if side == 1 else "matrix(-1 0 0 1 260 0)"):
			if name == "otter":
				p.path(disc(52, 116, 24), fill, line, 7)
				p.path(disc(52, 118, 11), belly)
			elif name == "rabbit":
				p.path("M92 128C50 90 44 14 74 8S122 70 118 118z", fill, line, 7)
				p.path("M92 104C70 78 66 34 78 30S102 74 102 102z", "#ffb8d0")
			elif name == "fox":
				p.path("M40 150Q28 64 48 42 92 58 118 100z", fill, line, 7)
				p.path("M54 124Q48 84 56 68 78 80 92 100z", "#5a2a14")
			else:
				p.path("M44 130Q32 84 40 62 74 74 104 92z", fill, line, 7)
	p.path("M130 84C196 84 234 122 234 178S190 268 130 268 26 234 26 178 64 84 130 84z", fill, line, 7)
	if name == "owl":
		p.path(disc(86, 170, 45) + disc(174, 170, 45), belly)
	elif name == "fox":
		p.path("M28 190Q70 176 130 214 190 176 232 190 220 266 130 266T28 190z", belly)
	else:
		p.path(disc(130, 218, 62, 44), belly)
	for side in (1, -1):
		x = 130 + side * (44 if name == "owl" else 48)
		if asleep:
			p.path(f"M{x - 17} 168q17 16 34 0", line="#2b1c3a", width=8)
		else:
			p.path(disc(x, 168, 19, 24), "#2b1c3a")
			p.path(disc(x - 6, 158, 8), "#fff")
			p.path(disc(x + 7, 178, 4), "#fff", opacity=".7")
		p.path(disc(130 + side * 84, 206, 17, 11), "#ff8a8a", opacity=".5")
	if name == "owl":
		p.path("M130 176L148 192 130 222 112 192z", p.down("#ffd970", "#f08a1e"), "#6a3a04", 6)
	else:
		p.path("M130 212Q112 208 114 196 130 184 146 196 148 208 130 212z", "#ff8fb0" if name == "rabbit" else "#3a1c1c", line, 4)
		p.path("M130 212V222M130 222Q116 240 102 228M130 222Q144 240 158 228", line="#5a2a1c", width=6)
		if name == "rabbit":
			p.path("M119 233H141V250Q130 254 119 250z", "#fff", line, 4)
	p.path(disc(96, 112, 30, 12), "#fff", opacity=".35", transform="rotate(-16 96 112)")
	p.save()


def hats():
	p = Picture("figures/hat-cap", 200, 120)
	p.path("M30 86Q32 20 100 18T170 86z", p.down("#8fdcff", "#2f7fd8"), "#123f78", 7)
	p.path("M22 84Q100 62 178 84 196 100 176 106 100 84 24 106 6 100 22 84z", p.down("#fff", "#ffe0b0"), "#8a4b1f", 6)
	p.path(disc(100, 18, 11), "#fff", "#123f78", 5)
	p.save()
	p = Picture("figures/hat-crown", 200, 120)
	p.path("M34 104L22 34 66 62 100 14 134 62 178 34 166 104Q100 118 34 104z", p.down(*GOLD[:3]), GOLD[3], 7)
	for x, colour in ((60, "#2f9df4"), (100, "#ef3b36"), (140, "#4fbf3a")):
		p.path(disc(x, 86, 9), colour, GOLD[3], 4)
	p.save()
	p = Picture("figures/hat-flower", 200, 120)
	for i, (x, y) in enumerate(((30, 82), (64, 62), (100, 54), (136, 62), (170, 82))):
		for turn in range(0, 360, 72):
			p.path("M0 0C-16-10-12-30 0-30S16-10 0 0z", ("#f463b4", "#fff", "#ffc61a")[i % 3], "#74124f", 3, transform=f"translate({x} {y})rotate({turn})")
		p.path(disc(x, y, 8), "#ffd42e", "#8d4a00", 3)
	p.save()
	p = Picture("figures/hat-party", 200, 180)
	p.path("M100 14L152 156Q100 176 48 156z", p.across("#ffb3a1", "#ef3b36", "#a50f22"), "#6d0716", 7)
	for y, w in ((66, 18), (104, 32), (138, 44)):
		p.path(f"M{100 - w} {y}Q100 {y + 14} {100 + w} {y}", line="#fff", width=9)
	star(p, 100, 20, 20, ("#fff2a0", "#ffc61a"), "#8d4a00", 4)
	p.save()


def portraits():
	"""A companion's face in a round frame, for lists and the map's mark."""
	for name in NAMES:
		for number, (dress, hat) in DRESSES.items():
			p = Picture(f"figures/{name}-portrait-{number}", 200, 200)
			back = {1: ("#d8f7ff", "#7fd0f0"), 2: ("#fff3c4", "#ffc24d"), 3: ("#ffe0f0", "#f68ac4")}[number]
			p.path(disc(100, 106, 92), "#2a1a3a", opacity=".3", filter=p.blur(4))
			ring = disc(100, 98, 90)
			p.path(ring, p.down(*back), "#8a4b1f", 8)
			with p.group(clip_path=p.clip(disc(100, 98, 86))):
				p.embed(f"figures/{name}-body-{number}", 100, 214, .7)
				p.embed(f"figures/{name}-head", 100, 102 if name != "rabbit" else 98, .62)
				if hat:
					p.embed(f"figures/hat-{hat}", 100, 48 if name != "rabbit" else 52, .5)
			p.path(disc(100, 98, 84), line="#fff", width=4, opacity=".8")
			p.save()


def stand(p, name, number, x, y, scale, hat=None, asleep=False, wave=0):
	"""A whole companion with its feet at x, y."""
	with p.group(transform=f"translate({n(x)} {n(y)})scale({n2(scale)})"):
		p.embed(f"figures/{name}-tail", 92, -70, .9, 180 if name == "fox" else 0)
		for side in (-1, 1):
			with p.group(transform=f"scale({side} 1)"):
				p.embed(f"figures/{name}-foot", 44, -20, .9)
		p.embed(f"figures/{name}-body-{number}", 0, -122)
		for side in (-1, 1):
			with p.group(transform=f"scale({side} 1)translate(-76 -166)rotate({wave if side == 1 else 0})"):
				p.embed(f"figures/{name}-arm", -16, 50, .85)
		p.embed(f"figures/{name}-head" + ("-shut" if asleep else ""), 0, -292, 1)
		if hat:
			p.embed(f"figures/hat-{hat}", 0, -384 if name != "rabbit" else -376, .9)


def scenes():
	"""What is seen while the next screen is made ready, and at a level's end."""
	def scene(name, ground="#8fd66e"):
		p = Picture("loading/" + name, 488, 488)
		p.path(disc(244, 440, 210, 34), ground)
		p.path(disc(244, 434, 190, 26), "#fff", opacity=".2")
		return p

	def pieces(p, *places):
		for source, x, y, size, turn in places:
			p.embed(source, x, y, size, turn)

	p = scene("0")
	stand(p, "otter", 1, 200, 440, .94, wave=120)
	pieces(p, ("pieces/blue", 388, 372, .5, 8), ("pieces/red", 400, 200, .42, -12))
	p.save()
	p = scene("1")
	stand(p, "rabbit", 2, 250, 440, .9, "cap")
	pieces(p, ("pieces/pink", 90, 384, .46, -10), ("pieces/yellow", 400, 388, .46, 12))
	p.save()
	p = scene("2")
	stand(p, "fox", 3, 230, 440, .94, wave=130)
	pieces(p, ("pieces/red-bomb", 394, 380, .54, 0))
	p.save()
	p = scene("3")
	stand(p, "owl", 1, 244, 440, .94, "party")
	pieces(p, ("pieces/green", 84, 390, .42, -8), ("pieces/white", 404, 390, .42, 10))
	p.save()
	p = scene("4")
	for i, colour in enumerate(("blue", "red", "green", "pink", "yellow", "white")):
		a = math.radians(60 * i - 90)
		p.embed("pieces/" + colour, 244 + 150 * math.cos(a), 232 + 150 * math.sin(a), .56, 60 * i)
	p.embed("pieces/colour-bomb", 244, 232, .72)
	p.save()
	p = scene("5", "#f6e0a6")
	stand(p, "otter", 3, 150, 440, .72, "crown")
	stand(p, "rabbit", 1, 344, 440, .72, wave=120)
	p.save()
	p = scene("6")
	stand(p, "fox", 1, 150, 440, .72)
	stand(p, "owl", 2, 344, 440, .72, "cap", wave=120)
	p.save()
	p = scene("7", "#eef7ff")
	p.embed("blocks/penguin-stand-2x2", 150, 330, .5)
	p.embed("blocks/penguin-stand-2x2", 330, 300, .62)
	p.save()
	p = scene("8")
	p.embed("interface/chest-blue-open", 244, 330, 1)
	pieces(p, ("interface/coin", 130, 170, .8, -12), ("interface/star", 250, 110, 1, 0), ("interface/coin", 364, 176, .8, 12))
	p.save()
	p = scene("9")
	stand(p, "rabbit", 3, 244, 440, .92, "flower", asleep=True)
	pieces(p, ("pieces/green-butterfly", 390, 150, .5, 12), ("pieces/pink-butterfly", 96, 200, .42, -14))
	p.save()

	p = Picture("figures/won", 620, 420)
	stand(p, "rabbit", 2, 130, 410, .74, wave=130)
	stand(p, "otter", 1, 310, 410, .88, "crown", wave=130)
	stand(p, "fox", 3, 490, 410, .74, wave=130)
	p.save()
	p = Picture("figures/lost", 620, 420)
	p.path("M110 200a54 54 0 0 1 6-108A80 80 0 0 1 268 80a62 62 0 0 1 8 120z", p.down("#fff", "#c9d6ea"), "#8a9cc0", 6)
	for x in (140, 190, 240):
		p.path(f"M{x} 226l-12 36", line="#5aa9ea", width=9)
	stand(p, "otter", 1, 400, 410, .86, asleep=True)
	p.save()


def draw():
	for name, (coat, belly) in COATS.items():
		tail(name, coat, belly)
		foot(name, coat)
		arm(name, coat)
		for asleep in (False, True):
			head(name, coat, belly, asleep)
		for number, (dress, _) in DRESSES.items():
			body(name, coat, belly, dress, number)
	hats()
	portraits()
	scenes()
