"""Quiet views behind the board, 1080 by 2400. A screen shows at least the middle 1920 of the
height; the board covers the middle, so what there is to see lies in the sky and at the foot."""
from pen import *

W, H = 1080, 2400


def cloud(p, x, y, size, alpha=.6):
	p.defs["cloud"] = ('<path id="cloud" d="M0 0C-34 0-38-44-4-48-6-92 56-104 74-66 96-96 150-80 146-44 184-46 186 0 152 0z"/>', "cloud")
	p.use("cloud", transform=f"translate({x} {y})scale({size})", fill="#fff", opacity=n2(alpha))


def tree(p, x, y, size, crown, trunk="#8a5a34"):
	p.path(f"M{n(x - 9 * size)} {y}l{n(4 * size)} {n(-70 * size)}h{n(10 * size)}l{n(4 * size)} {n(70 * size)}z", trunk)
	p.path(disc(x, y - 116 * size, 62 * size), crown)
	p.path(disc(x - 18 * size, y - 134 * size, 30 * size), "#fff", opacity=".16")


def fir(p, x, y, size, crown):
	p.path("M{0} {1}".format(x, n(y - 190 * size)) + f"l{n(56 * size)} {n(100 * size)}h{n(-22 * size)}l{n(48 * size)} {n(90 * size)}h{n(-164 * size)}l{n(48 * size)} {n(-90 * size)}h{n(-22 * size)}z", crown)


def tuft(p, x, y, colour):
	p.path(f"M{x} {y}q-4-34-22-46M{x} {y}q0-40 2-58M{x} {y}q4-34 24-44", line=colour, width=9)


def blossoms(p, places, colour="#fff", heart="#ffd42e"):
	p.defs["flower"] = (f'<g id="flower"><path d="M0-13a9 9 0 1 1 9 9 9 9 0 1 1-6 15 9 9 0 1 1-12 0 9 9 0 1 1-6-15 9 9 0 1 1 9-9z" transform="translate(3 3)" fill="{colour}"/><circle cx="3" cy="2" r="6" fill="{heart}"/></g>', "flower")
	for x, y, size in places:
		p.use("flower", transform=f"translate({x} {y})scale({size})")


def view(name, *sky):
	p = Picture("backgrounds/" + name, W, H)
	p.path(f"M0 0h{W}v{H}H0z", p.down(*sky))
	return p


def lake():
	p = view("lake", "#5bbdf0", "#8fd8f6", "#d9f4f4", "#eafaea")
	for x, y, size in ((60, 560, 1.7), (720, 470, 2), (300, 330, 1.3), (860, 820, 1.2)):
		cloud(p, x, y, size)
	p.path("M0 1500Q180 1380 380 1470T760 1440 1080 1490V1800H0z", "#a9dcc0")
	p.path("M0 1620H1080V2000H0z", p.down("#a6e6f4", "#4fb4dc"))
	p.path("M120 1690h170M420 1740h240M760 1680h200M60 1800h130M640 1830h210", line="#fff", width=9, opacity=".45")
	p.path("M0 1830Q260 1740 560 1850T1080 1800V2400H0z", p.down("#93db6c", "#5fbf58"))
	p.path("M0 2010Q300 1920 600 2030T1080 1980V2400H0z", p.down("#4fb05a", "#2c8a52"))
	for x, y, size in ((90, 1850, 1), (200, 1840, .75), (985, 1822, 1.1)):
		tree(p, x, y, size, "#3fa45a")
	for x in (700, 728, 760, 318, 344):
		p.path(f"M{x} 1880V1770", line="#3f8a4a", width=8)
		p.path(disc(x, 1766, 9, 26), "#8a5a34")
	return p.save()


def meadow():
	p = view("meadow", "#6cc6f5", "#a5e1f8", "#e4f7ee", "#f2fbe4")
	p.path(disc(850, 420, 96), "#fff6c8", opacity=".85")
	p.path(disc(850, 420, 170), "#fff6c8", opacity=".25")
	for x, y, size in ((80, 480, 1.8), (560, 640, 1.5), (260, 300, 1.1)):
		cloud(p, x, y, size)
	p.path("M0 1560Q240 1420 520 1540T1080 1500V2400H0z", "#bfe89a")
	p.path("M0 1710Q320 1590 620 1720T1080 1660V2400H0z", p.down("#a4df74", "#7fcf62"))
	p.path("M0 1900Q260 1800 560 1910T1080 1860V2400H0z", p.down("#6fc85c", "#3f9f50"))
	for x, y, size in ((930, 1826, .9), (1020, 1818, .65), (120, 1800, .7)):
		tree(p, x, y, size, "#58b45c")
	for x, y in ((80, 1960), (330, 1930), (640, 1990), (910, 1950), (480, 2080), (170, 2120), (800, 2110)):
		tuft(p, x, y, "#2f8a48")
	blossoms(p, ((150, 1900, 1.5), (250, 1980, 1.8), (420, 1925, 1.4), (560, 2010, 1.8), (740, 1950, 1.5), (860, 2040, 1.8), (1000, 1960, 1.5), (60, 2060, 1.7), (360, 2110, 1.9)))
	return p.save()


def beach():
	p = view("beach", "#4fc3ee", "#98e2f4", "#e0f8f2", "#fff3d6")
	for x, y, size in ((620, 430, 2), (40, 620, 1.6), (360, 300, 1.1)):
		cloud(p, x, y, size)
	p.path("M0 1480H1080V1900H0z", p.down("#5fd0e2", "#8fe8e4"))
	p.path("M0 1490L150 1430 330 1452 420 1490z", "#8fc9a4")
	p.path("M90 1560h180M480 1600h260M820 1540h170M220 1690h210M650 1710h180", line="#fff", width=9, opacity=".5")
	p.path("M0 1830Q180 1760 380 1830T760 1820 1080 1800V1900H0z", "#fff", opacity=".75")
	p.path("M0 1856Q180 1786 380 1856T760 1846 1080 1826V2400H0z", p.down("#ffe9b8", "#f2c884"))
	p.path("M0 2050Q300 1980 640 2060T1080 2020V2400H0z", "#e8b870", opacity=".6")
	p.path("M960 1940Q930 1760 1000 1610", line="#a8743c", width=30)
	for turn in (-150, -105, -55, -15, 25):
		p.path("M0 0Q90-60 200-10 100-14 0 0z", "#3fae6a", "#2c8a52", 5, transform=f"translate(1000 1610)rotate({turn})")
	p.path(star_shape(190, 2010, 40), "#ff9a6a", "#d86a3a", 7)
	p.path("M760 2090q0-44 44-44t44 44l-44 18z", "#ffd9e4", "#d88aa4", 7)
	return p.save()


def star_shape(x, y, r):
	return poly([q for pair in zip(arc_points(x, y, r, 5), arc_points(x, y, r * .5, 5, -54)) for q in pair])


def forest():
	p = view("forest", "#8fd6c8", "#bfe9c8", "#e2f4cc", "#d0ecb0")
	for x, width in ((130, 300), (560, 260), (900, 340)):
		p.path(f"M{x} 0h{width}L{x - 60} 1900h{-width}z", "#fff", opacity=".16")
	for x, y, size in ((70, 1660, 2.2), (250, 1660, 1.8), (430, 1660, 1.9), (660, 1660, 1.8), (850, 1660, 2.1), (1030, 1660, 2)):
		fir(p, x, y, size, "#9fd6a4")
	p.path("M0 1440Q270 1430 540 1445T1080 1435V1700H0z", "#9fd6a4")
	p.path("M0 1590Q300 1530 600 1600T1080 1570V2400H0z", "#8ccf92")
	for x, y, size in ((20, 1850, 2.4), (260, 1840, 1.4), (850, 1865, 1.6), (1070, 1870, 2.4)):
		fir(p, x, y, size, "#5fb27a")
	p.path("M0 1800Q280 1730 580 1810T1080 1770V2400H0z", p.down("#62b56a", "#3f9660"))
	p.path("M0 1990Q320 1910 640 2000T1080 1950V2400H0z", p.down("#348a58", "#1f6a4a"))
	for x, y, size in ((240, 1960, 1), (300, 1975, .7), (830, 1968, .9)):
		p.path(f"M{n(x - 12 * size)} {y}v{n(-40 * size)}h{n(24 * size)}v{n(40 * size)}z", "#fff6e0")
		p.path(f"M{n(x - 46 * size)} {n(y - 36 * size)}a{n(46 * size)} {n(42 * size)} 0 0 1 {n(92 * size)} 0z", "#e8604a")
		p.path(disc(x - 14 * size, y - 56 * size, 8 * size) + disc(x + 18 * size, y - 50 * size, 7 * size), "#fff")
	for x, y in ((90, 1990), (470, 2010), (660, 2030), (980, 1990)):
		tuft(p, x, y, "#5fb27a")
	return p.save()


def evening():
	p = view("evening", "#5a5fb8", "#a878c4", "#f2a0a8", "#ffd2a0", "#ffe6bc")
	p.path(disc(300, 1380, 260), "#fff0c0", opacity=".3")
	p.path(disc(300, 1380, 130), "#fff3cc")
	for x, y, size in ((600, 520, 2), (60, 760, 1.7), (320, 380, 1.2), (840, 900, 1.4)):
		cloud(p, x, y, size, .28)
	for x, y, r in ((130, 330, 5), (480, 290, 4), (900, 350, 5), (720, 300, 4), (240, 500, 4), (980, 520, 4), (560, 420, 5)):
		p.path(disc(x, y, r), "#fff", opacity=".8")
	p.path("M0 1540L170 1420 330 1520 520 1380 760 1530 920 1440 1080 1530V1800H0z", "#c98ab0")
	p.path("M0 1610H1080V1960H0z", p.down("#ffc9a0", "#c98ab8", "#8a74c0"))
	p.path("M210 1650h190M240 1700h130M180 1760h240M700 1720h180M600 1840h220", line="#fff3cc", width=9, opacity=".6")
	p.path("M0 1840Q260 1760 560 1850T1080 1800V2400H0z", p.down("#7f6ab0", "#5f5498"))
	p.path("M0 2010Q300 1930 620 2020T1080 1970V2400H0z", p.down("#544a8c", "#3a3670"))
	for x, y, size in ((960, 1830, 1.2), (1040, 1830, .8), (70, 1850, .9)):
		tree(p, x, y, size, "#6a5aa4", "#4a3a70")
	for x, y in ((160, 1960), (420, 1990), (700, 1950), (860, 2060), (300, 2080)):
		p.path(disc(x, y, 20), "#fff3a0", opacity=".25")
		p.path(disc(x, y, 7), "#fff6c0")
	return p.save()


def winter():
	p = view("winter", "#7cb8ec", "#b4dcf6", "#e6f4fc", "#f6fbff")
	for x, y, size in ((100, 520, 1.8), (660, 430, 1.9), (400, 700, 1.2)):
		cloud(p, x, y, size, .7)
	p.path("M0 1560L200 1370 360 1500 560 1330 800 1530 940 1420 1080 1540V1800H0z", "#bcd6ee")
	p.path("M140 1427L200 1370 262 1420 226 1412 200 1440 174 1418zM486 1392L560 1330 640 1396 594 1384 560 1420 524 1386z", "#fff")
	for x, y, size in ((50, 1790, 1.6), (215, 1780, 1.1), (850, 1800, 1.2), (1030, 1810, 1.8)):
		fir(p, x, y, size, "#8fbcd0")
	p.path("M0 1740Q280 1650 580 1750T1080 1700V2400H0z", p.down("#fff", "#dcecf8"))
	p.path("M0 1950Q300 1870 620 1960T1080 1910V2400H0z", p.down("#e2f0fa", "#b4d2ea"))
	for x, y, r in ((120, 380, 8), (330, 620, 7), (540, 340, 7), (800, 680, 8), (960, 320, 7), (230, 900, 7), (1010, 980, 8), (640, 1240, 7), (60, 1280, 8), (420, 1700, 8), (760, 1860, 9)):
		p.path(disc(x, y, r), "#fff", opacity=".85")
	return p.save()


def draw():
	lake()
	meadow()
	beach()
	forest()
	evening()
	winter()
