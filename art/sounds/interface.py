"""Clicks and signals of menus and messages: short, dry, quiet, in D minor."""
from effects import bell, phrase, silence, whoosh
from synth import decay, modes, place, room, save, tone


def tick(pitch, strength=1.0):
    return strength * modes(0.12, [(pitch, 1, 0.008), (pitch * 2.4, 0.4, 0.004)])


def make():
    save("Sounds/Interface/Hover", tick(1320, 0.6), 0.14)
    x = silence(0.4)
    place(x, tick(900), 0)
    place(x, bell("D5", 0.35, 0.04, 0.5), 0.01, 0.5)
    place(x, bell("A5", 0.35, 0.05, 0.5), 0.06, 0.5)
    save("Sounds/Interface/Ok", x, 0.3)
    x = silence(0.4)
    place(x, tick(700), 0)
    place(x, bell("A4", 0.35, 0.04, 0.5), 0.01, 0.5)
    place(x, bell("D4", 0.35, 0.05, 0.5), 0.06, 0.5)
    save("Sounds/Interface/Cancel", x, 0.3)
    x = silence(0.25)
    place(x, tick(1050), 0)
    place(x, tick(1400), 0.045, 0.8)
    save("Sounds/Interface/Change", x, 0.22)

    save("Sounds/Interface/Notice", room(phrase(["D5", "A5"], 0.1, 0.14, 0.5, 0.7), 0.7, 0.18), 0.16)
    save("Sounds/Interface/NoticeGood", room(phrase(["F5", "A5", "D6"], 0.08, 0.15, 0.5, 0.7), 0.7, 0.18), 0.16)
    low = phrase(["F4", "D4"], 0.13, 0.12, 1.6, 0.6)
    place(low, tone(73.4, 0.5, [1, 0.5, 0.3, 0.2]) * decay(0.5, 0.08), 0, 0.4)
    save("Sounds/Interface/NoticeBad", low, 0.18)
    # Scores change every few seconds.
    save("Sounds/Interface/Score", place(tick(1175, 0.8), bell("D6", 0.1, 0.02, 0.3), 0.004, 0.3), 0.3)
    save("Sounds/Interface/ScoreLost", place(tick(440), bell("D4", 0.12, 0.03, 0.8), 0.004, 0.4), 0.26)

    save("Sounds/Interface/PromptShow", bell("A5", 0.3, 0.035, 0.4), 0.16)
    save("Sounds/Interface/PromptHide", bell("E5", 0.25, 0.025, 0.3), 0.1)
    save("Sounds/Interface/PromptDone", place(tick(800), bell("D6", 0.12, 0.04, 0.4), 0, 0.6), 0.25)
    for name, notes, peak in [("Show", ["D4", "D5"], 0.1), ("Hide", ["D5", "D4"], 0.22)]:
        x = whoosh(0.4, 600, 3000, peak)
        place(x, phrase(notes, 0.06, 0.05, 0.3, 0.3), 0, 0.25)
        save(f"Sounds/Interface/Display{name}", x, 0.16)
    save("Sounds/Interface/CardShow", room(phrase(["A4", "E5", "A5"], 0.07, 0.12, 0.4, 0.5), 0.6, 0.2), 0.17)
    save("Sounds/Interface/CardHide", phrase(["A5", "E5"], 0.06, 0.06, 0.3, 0.3), 0.18)
    save("Sounds/Interface/BorderStart", phrase(["F4", "E4", "F4", "E4"], 0.14, 0.08, 1.6, 0.4), 0.45)
    save("Sounds/Interface/BorderTick", place(tick(660), bell("F4", 0.12, 0.05, 1.5), 0), 0.35)
    save("Sounds/Interface/BorderCancel", phrase(["E4", "A4"], 0.1, 0.12, 0.6, 0.5), 0.35)
    save("Sounds/Interface/BorderReturn", room(place(whoosh(0.9, 200, 4000, 0.6), bell("D4", 0.9, 0.15), 0.5), 1, 0.3), 0.32)


if __name__ == "__main__":
    make()
