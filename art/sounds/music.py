"""
The music. All of it is made of five notes, D F A G E, which the voice hums in the menu, and of one question (A D E C)
over slow, open chords. Each chapter has its own sound, and two pieces of the same bars: one calm, one that moves, so
that the game can fade from one to the other at any moment.
"""
import tune
from orchestra import ALERT, CELLO, FLUTE, HORN, MARIMBA, MUSIC_BOX, ORGAN, VOICE, Piece

TUNE = [(0, "D5", 56, 1.5), (1.5, "F5", 58, 1.5), (3, "A5", 62, 2), (5, "G5", 54, 1), (6, "E5", 52, 3)]
QUESTION = [(0, "A4", 58, 1.5), (1.5, "D5", 64, 1.5), (3, "E5", 60, 2), (5, "C5", 50, 3)]
ANSWER = [(0, "F5", 62, 1.5), (1.5, "E5", 56, 1.5), (3, "C5", 54, 1), (4, "A4", 58, 4)]
FALL = [(1, "G5", 48, 1), (2, "E5", 50, 1), (3, "D5", 52, 3), (6, "C5", 42, 2)]
LOW = [(0, "D3", 46, 6), (2, "A3", 40, 4), (4, "E4", 44, 4)]
REST = [(2, "A5", 34, 2), (4, "E5", 32, 4)]

DISCOVERY = ["Dm9", "Bbmaj", "Fmaj", "C/E", "Dm9", "Bbmaj", "Gm9", "Am7",
             "Bbmaj", "Fmaj", "Ebmaj", "Asus", "Dm9", "Bbmaj", "Fmaj", "Asus"]


def discovery():
    """Chapter 1: someone walks carefully through a very large place."""
    calm = Piece(60 / 63, DISCOVERY)
    calm.pads(0.15, [0.8, 0.9, 1.4, 1.1, 0.9, 1.2, 1.6, 1.2])
    calm.melody({0: LOW, 2: QUESTION, 3: REST, 4: QUESTION, 5: ANSWER, 7: FALL, 8: ANSWER, 9: QUESTION,
                 10: [(0, "D5", 60, 3), (3, "Eb5", 52, 1), (4, "D5", 58, 4)], 11: FALL, 12: LOW, 13: REST,
                 14: TUNE}, 5)
    calm.pulse(0.18, 2, [0, 0, 0, 0, .5, .6, .8, .8, 1, 1, 1, .7, .4, 0, 0, 0])
    calm.finish("Music/Discovery")

    # The same bars with a pulse, so the game can fade from one to the other at any moment.
    alert = Piece(60 / 63, DISCOVERY)
    alert.pads(0.14, [1.0, 1.4])
    alert.pulse(0.24, 4)
    alert.heart(0.3)
    alert.finish("Music/DiscoveryDynamic", ALERT, 0.4)


def menu():
    """The menu: the same question, asked by the lodestar itself, in a warmer light."""
    piece = Piece(60 / 56, ["Fmaj", "Dadd", "Bbmaj", "C/E", "Fmaj", "Gm9", "Bbmaj", "Asus", "Dm9", "Bbmaj"])
    piece.pads(0.15, [1.2, 0.9, 1.5, 1.3, 1.7])
    piece.melody({0: QUESTION, 1: REST, 2: ANSWER, 3: FALL, 4: QUESTION, 5: ANSWER, 6: [(0, "D5", 60, 2), (2, "F5", 62, 2),
                  (4, "A5", 56, 4)], 7: [(0, "G5", 54, 2), (2, "E5", 50, 6)], 8: LOW, 9: REST}, 5)
    piece.melody({0: TUNE, 8: TUNE}, 1.6, VOICE)
    piece.pulse(0.17, 2, [0, 0, 0.5, 0.7, 0.9, 1, 1, 0.7, 0.3, 0])
    piece.finish("Music/Menu")


def lower(phrase, octaves=1, strength=1.0):
    """The same phrase further down, for a deeper instrument."""
    return [(at, name[:-1] + str(int(name[-1]) - octaves), level * strength, length) for at, name, level, length in phrase]


def slowly(phrase, factor):
    return [(at * factor, name, level, length * factor) for at, name, level, length in phrase]


WORKSHOP = ["Dm9", "Dm9", "Bbmaj", "Gm9", "Dm9", "Bbmaj", "Ebmaj", "Asus", "Fmaj", "C/E", "Gm9", "Asus",
            "Dm9", "Bbmaj", "Fmaj", "C/E", "Gm9", "Ebmaj", "Bbmaj", "Asus"]


def workshop():
    """Chapter 2: six slow beats of machines. Three of them last as long as a press needs to the next one."""
    horn = {2: lower(slowly(QUESTION, 1.3)), 4: lower(slowly(TUNE, 1.3)), 6: lower(slowly(FALL, 1.3)), 9: lower(slowly(ANSWER, 1.3)),
            12: lower(slowly(TUNE, 1.3)), 14: lower(slowly(QUESTION, 1.3)), 17: lower(slowly(FALL, 1.3))}
    strokes = [(0, 1, "D3"), (2, 0.35, "A3"), (3, 0.6, "D3"), (4, 0.35, "F3")]
    calm = Piece(0.35, WORKSHOP, 3, 6)
    calm.pads(0.15, [0.7, 0.9, 1.2, 0.8])
    calm.machine(0.22, strokes)
    calm.melody(horn, 1.7, HORN)
    calm.pulse(0.13, 1, [0, 0, .5, .5, .7, .8, 1, .6, .4, .5, .7, .9, 1, 1, .8, .6, .5, .6, .4, 0])
    calm.finish("Music/Workshop")

    alert = Piece(0.35, WORKSHOP, 3, 6)
    alert.pads(0.13, [1.0, 1.3])
    alert.machine(0.3, strokes + [(1, 0.2, "E3"), (5, 0.45, "G3")])
    alert.pulse(0.24, 2)
    alert.finish("Music/WorkshopDynamic", ALERT, 0.4)


SKY = ["Fadd", "C/E", "Dm9", "Bbmaj", "Fadd", "Gm9", "Am/C", "Bbmaj", "Dadd", "Fmaj", "C/E", "Bbmaj", "Fadd", "Asus"]


def flying():
    """Chapter 3: wind, ropes, and pipes that somebody tuned to the skyline."""
    calm = Piece(60 / 70, SKY)
    calm.pads(0.12, [1.6, 1.9, 1.4, 1.8], 1.7)
    calm.air(0.012, 300, 1600, 11)
    calm.melody({1: TUNE, 3: FALL, 5: QUESTION, 6: ANSWER, 9: TUNE, 11: ANSWER}, 1.4, FLUTE)
    calm.melody({0: lower(TUNE), 4: lower(QUESTION), 8: lower(TUNE), 12: lower(FALL)}, 1.1, ORGAN)
    calm.pulse(0.17, 2, [.3, .5, .7, .8, 1, 1, .8, .6, .8, 1, 1, .8, .5, .3])
    calm.finish("Music/Flying")

    alert = Piece(60 / 70, SKY)
    alert.pads(0.12, [1.6, 1.9])
    alert.air(0.012, 300, 1600, 11)
    alert.pulse(0.26, 4)
    alert.heart(0.26)
    alert.finish("Music/FlyingDynamic", ALERT, 0.4)


CHILDHOOD = ["Dm9", "Fadd", "Bbmaj", "Am7", "Dm9", "Gm9", "Ebmaj", "Asus", "Bbmaj", "Fadd", "Gm9", "Asus"]


def memories():
    """Chapter 4: a music box in the next room, and rain behind the walls."""
    calm = Piece(60 / 58, CHILDHOOD)
    calm.pads(0.13, [0.6, 0.8, 0.7], 0.5)
    calm.air(0.02, 700, 5200, 17)
    calm.melody({0: TUNE, 2: FALL, 4: TUNE, 5: ANSWER, 7: REST, 8: QUESTION, 9: TUNE, 11: REST}, 3, MUSIC_BOX)
    calm.melody({3: LOW, 6: LOW, 10: LOW}, 4)
    calm.finish("Music/Memories")

    alert = Piece(60 / 58, CHILDHOOD)
    alert.pads(0.14, [0.9, 1.2])
    alert.pulse(0.2, 3)
    alert.heart(0.26)
    alert.finish("Music/MemoriesDynamic", ALERT, 0.4)


GRASS = ["D5", "Fadd", "Bbmaj", "C/E", "Dm9", "Gm9", "Fmaj", "Asus", "Bbmaj", "Fadd", "Am/C", "D5"]


def freedom():
    """Chapter 5: wood and grass, and a single cello that takes its time."""
    cello = {0: lower(TUNE, 2, 1.3), 2: lower(ANSWER, 2, 1.3), 4: lower(QUESTION, 2, 1.3), 6: lower(FALL, 2, 1.3),
             8: lower(TUNE, 2, 1.4), 10: lower(FALL, 2, 1.2)}
    calm = Piece(60 / 54, GRASS)
    calm.pads(0.09, [0.8, 1.0, 1.2], 2.3)
    calm.melody(cello, 1.4, CELLO)
    calm.melody({1: REST, 3: lower(REST), 5: REST, 7: lower(REST), 9: REST, 11: lower(REST)}, 7, MARIMBA)
    calm.finish("Music/Freedom")

    alert = Piece(60 / 54, GRASS)
    alert.pads(0.13, [0.8, 1.1])
    alert.melody(cello, 1, CELLO)
    alert.pulse(0.22, 4)
    alert.heart(0.32)
    alert.finish("Music/FreedomDynamic", ALERT, 0.4)


def morning():
    """The tree: water, and for the first time the tune from its beginning to its end."""
    piece = Piece(60 / 60, ["Fadd", "C/E", "Dm9", "Bbmaj", "Fadd", "Am/C", "Bbmaj", "Fadd"])
    piece.pads(0.12, [1.3, 1.6, 1.8])
    piece.air(0.01, 500, 3000, 13)
    piece.melody({0: TUNE, 2: TUNE, 4: TUNE, 5: ANSWER, 6: TUNE}, 1.3, FLUTE)
    piece.melody({3: lower(ANSWER, 2, 1.2), 6: lower(TUNE, 2, 1.2)}, 0.9, CELLO)
    piece.melody({4: lower(TUNE)}, 1.6, VOICE)
    piece.pulse(0.14, 2, [0, .3, .5, .7, .9, 1, .6, .2])
    piece.finish("Music/Morning")


def make():
    for piece in (discovery, menu, workshop, flying, memories, freedom, morning):
        piece()
    tune.make()


if __name__ == "__main__":
    make()
