/*
 * Lays out the city's towers as plain rectangles and turns them into meshes. The constructor fills
 * two lists, one of walls and one of lit windows; the build methods only read them, so they can
 * run in either order. Variation comes from hashes of running numbers rather than a random
 * generator, so the layout depends on the order of counting.
 */
namespace Velorn.Scenes.Level4;

internal static partial class City
{
    /// <summary>Places the towers, and collects their faces by material, so that each material is one mesh.</summary>
    private sealed class Towers
    {
        /// <summary>
        /// Walls use 0 near side, 1 valley side, 2 roof; lights use 0 warm, 1 pale, 2 cool.
        /// City.Build lists its materials in the same order, so change both together.
        /// </summary>
        private const int Paints = 3;

        private readonly List<(int Paint, Vector3 Corner, Vector3 Right, Vector3 Down)> walls = [];
        private readonly List<(int Row, int Group, int Paint, Vector3 Corner, Vector3 Right)> lights = [];

        public Towers()
        {
            var number = 0;
            for (var z = 12f; z < Length; z += 15)
            {
                foreach (var side in (ReadOnlySpan<int>)[-1, 1])
                {
                    for (var x = 20f; x < Half; x += 17)
                    {
                        // Counted before a square can be skipped, so leaving one free does not
                        // change the towers after it.
                        number++;
                        float place = TileNoise.Hash(number, 1), size = TileNoise.Hash(number, 2);
                        // Leaves some squares free. The ground rises towards the edges.
                        if (TileNoise.Hash(number, 3) < 0.12f)
                            continue;
                        // Squaring the size makes high towers rarer. With x = 20, z = 12 and size
                        // 0.5 the top is at -14 + 0 + 0.84 + 6.5 = -6.66.
                        var top = -14 + (x - 20) * 0.62f + z * 0.07f + 26 * size * size;
                        AddTower(new(side * (x + 7 * place), 0, z + 9 * size), 50 * (place - 0.5f), side, 2 + (int)(2.6f * size), top, number);
                    }
                }
            }
        }

        /// <summary>Parts in the order of the walls' materials.</summary>
        public Mesh BuildWalls()
        {
            var build = new MeshBuilder();
            for (var paint = 0; paint < Paints; paint++)
            {
                if (paint > 0)
                    build.NextPart();
                foreach (var (_, corner, right, down) in walls.Where(one => one.Paint == paint))
                    build.Rectangle(corner, right, down);
            }
            return build.Build("City", isMeasured: false);
        }

        /// <summary>One mesh for each group of windows that switches separately.</summary>
        public Mesh[,] BuildLights()
        {
            // The indices are those by which City.Build looks up a group, so both must use the
            // same Rows and Groups.
            var meshes = new Mesh[Rows, Groups];
            for (var row = 0; row < Rows; row++)
            {
                for (var group = 0; group < Groups; group++)
                    meshes[row, group] = BuildLights(row, group);
            }
            return meshes;
        }

        private Mesh BuildLights(int row, int group)
        {
            var build = new MeshBuilder();
            for (var paint = 0; paint < Paints; paint++)
            {
                if (paint > 0)
                    build.NextPart();
                foreach (var (_, _, _, corner, right) in lights.Where(one => (one.Row, one.Group, one.Paint) == (row, group, paint)))
                    build.Rectangle(corner, right, new(0, -Window.Y, 0));
            }
            return build.Build("City lights", isMeasured: false);
        }

        private void AddTower(Vector3 foot, float yaw, int side, int wide, float top, int seed)
        {
            var turn = Angles.FromEuler(0, yaw, 0);
            var half = wide * CellWidth / 2;
            // Goes down from the roof, y being a storey's upper edge. Repeated subtraction is
            // inexact, so the storey's number is rounded: 2.9999 must become 3, not 2.
            for (var y = top; y > Bottom; y -= Storey)
            {
                // Each storey is moved in or out a little.
                var storey = (int)((top - y) / Storey + 0.5f);
                var slide = 2.2f * (TileNoise.Hash(seed, storey, 4) - 0.5f);
                var middle = foot + new Vector3(0, y, 0) + Vector3.Transform(new Vector3(side * slide, 0, 0), turn);
                // Only the sides towards the valley and the viewer are visible.
                var toValley = Face(middle, -side * Deep / 2, 0, new(0, 0, -side), half);
                var toUs = Face(middle, 0, -half, new(1, 0, 0), Deep / 2);
                walls.Add((1, toValley.Corner, toValley.Right * 2 * half, new(0, -Storey, 0)));
                walls.Add((0, toUs.Corner, toUs.Right * Deep, new(0, -Storey, 0)));
                var back = Face(middle, 0, half, new(1, 0, 0), Deep / 2);
                // Every storey gets a roof, because one that is moved further out than the storey
                // above shows a ledge.
                walls.Add((2, back.Corner, back.Right * Deep, toUs.Corner - back.Corner));
                // Seven numbers per storey keep the hashes of windows apart: storey 2 uses 14
                // onwards for its cells and 20 for the near side. More than six cells would
                // collide with that.
                for (var cell = 0; cell < wide; cell++)
                    AddLight(toValley, (cell + 0.5f) * CellWidth, seed, storey * 7 + cell);
                AddLight(toUs, Deep / 2, seed, storey * 7 + 6);
            }

            (Vector3 Corner, Vector3 Right) Face(Vector3 middle, float x, float z, Vector3 right, float reach) =>
                (middle + Vector3.Transform(new Vector3(x, 0, z) - right * reach, turn), Vector3.Transform(right, turn));
        }

        /// <summary>Lights a window, unless nobody is at home.</summary>
        private void AddLight((Vector3 Corner, Vector3 Right) face, float along, int seed, int which)
        {
            var life = TileNoise.Hash(seed, which, 6);
            if (life < 0.3f)
                return;
            // Points out of the wall, 4 cm, so that window and wall do not flicker in the same
            // plane.
            var before = Vector3.Cross(face.Right, -Vector3.UnitY) * 0.04f;
            var corner = face.Corner + face.Right * (along - Window.X / 2) + new Vector3(0, -0.9f, 0) + before;
            // A row is 210 / 9 = 23.3 m deep, so z = 100 gives row 4. The last towers reach beyond
            // Length, and without the clamp their windows would get row 9, which has no mesh.
            var row = Math.Clamp((int)(corner.Z / Length * Rows), 0, Rows - 1);
            lights.Add((row, (int)(TileNoise.Hash(which, seed, 8) * Groups) % Groups, life > 0.92f ? 2 : life > 0.74f ? 1 : 0, corner, face.Right * Window.X));
        }
    }
}
