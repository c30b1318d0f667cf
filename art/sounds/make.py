"""Makes all sounds and the music anew."""
import ambience
import effects
import interface
import music
import steps

if __name__ == "__main__":
    for part in (steps, effects, interface, ambience, music):
        print(part.__name__)
        part.make()
