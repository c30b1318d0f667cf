"""Makes all sounds and the music anew."""
import ambience
import beams
import carrying
import effects
import goodmorning
import hazards
import interface
import losses
import machines
import memories
import music
import seasons
import steps
import stillness
import taser

if __name__ == "__main__":
    for part in (steps, effects, beams, carrying, machines, interface, ambience, stillness, music, goodmorning, taser, hazards, losses, memories, seasons):
        print(part.__name__)
        part.make()
