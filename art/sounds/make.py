"""Makes all sounds and the music anew."""
import ambience
import carrying
import effects
import interface
import machines
import music
import steps
import voices

if __name__ == "__main__":
    for part in (steps, effects, carrying, machines, interface, ambience, voices, music):
        print(part.__name__)
        part.make()
