/*
 * Breaks walls, loose bricks, a cardboard box and a window in a simulated world, and checks how
 * the pieces fly, when they leave and what a restore brings back. Each test builds its object in
 * code, strikes it through OnShot, OnHit, ExplosionOccured or the player's own walking, lets time
 * pass, then reads positions and states. Wall supplies the bricks for two tests, and PassQuickly
 * covers the long waits for rubble to leave.
 */
using Velorn.Game.Tests.Player;

namespace Velorn.Game.Tests.Gadgets;

public sealed class BreakingTests : PlayerTest
{
    /// <summary>One shot, wherever it strikes, opens the way; the rubble leaves, and a restart of the room puts all back.</summary>
    [Fact]
    public void AShotBringsAWallDownAndItCanBePutUpAgain()
    {
        var wall = Wall();
        var fallen = 0;
        // Collapse is tied to the break event by name, and the counter listens there too, so
        // fallen tells how often the event was raised.
        wall.onBreak.Add(wall, nameof(DestructibleWall.Collapse)).Listen(() => fallen++);
        var places = wall.allParts.Select(brick => brick.Object.LocalPosition).ToArray();
        Pass(1);
        // An untouched wall must stand still for a second, or the later checks would prove nothing
        // about the shot.
        Assert.Equal(places, wall.allParts.Select(brick => brick.Object.LocalPosition));

        wall.OnShot(new Vector3(0, 1, 8), Vector3.UnitZ);
        Pass(1.5f);
        // The bricks start at z = 8 with the top row at y = 1.05, so these bounds mean that even
        // the highest fell and that they went along the shot's direction.
        Assert.All(wall.allParts, brick => Assert.True(brick.Object.Position.Y < 0.5f && brick.Object.Position.Z > 8.2f, $"{brick.Object.Position}"));
        // Hitting rubble must not raise the break event again.
        wall.allParts[0].OnShot(wall.allParts[0].Object.Position, Vector3.UnitZ);
        Assert.Equal(1, fallen);
        Pass(10);
        // The bricks are switched off, not destroyed, since Unbreak puts the same objects back.
        Assert.All(wall.allParts, brick => Assert.False(brick.Object.Active));

        wall.Unbreak();
        Pass(1);
        Assert.Equal(places, wall.allParts.Select(brick => brick.Object.LocalPosition));
        Assert.All(wall.allParts, brick => Assert.True(brick.Object.Active && !brick.broken));
        // A restored wall can break again, which takes the count from 1 to 2.
        wall.OnShot(new Vector3(0, 1, 8), Vector3.UnitZ);
        Assert.Equal(2, fallen);
    }

    /// <summary>A loose brick lies about for some minutes from its last hit, unless a beam or an abyss takes it.</summary>
    [Fact]
    public void LooseBricksLeaveInTheEnd()
    {
        var bricks = Wall().allParts;
        // Burning does nothing to a brick that still sits in the wall; the same call after a hit
        // removes it.
        bricks[0].BurnAway();
        Pass(0.1f);
        Assert.True(bricks[0].Exists());
        for (var i = 0; i < 4; i++)
            bricks[i].OnHit(20, bricks[i].Object.Position - Vector3.UnitZ, 3, true);
        bricks[1].BurnAway();
        // Far below the floor, this brick counts as fallen into the abyss.
        bricks[2].Object.Position = new Vector3(200, -90, 0);
        Pass(12);
        Assert.Equal([true, false, false, true], bricks.Take(4).Select(brick => brick.Exists()));
        PassQuickly(290);
        // The new hit starts brick 3's time afresh. At the end about 332 seconds have passed since
        // brick 0 was hit, but only 30 for brick 3, so only brick 0 is gone.
        bricks[3].OnHit(5, bricks[3].Object.Position, 3, true);
        PassQuickly(30);
        Assert.Equal([false, true], new[] { bricks[0], bricks[3] }.Select(brick => brick.Exists()));
    }

    /// <summary>
    /// Advances the world in steps of 0.1 seconds, about 2900 of them for 290 seconds. A time that
    /// is no multiple of the step overruns by less than one step, and zero or less does nothing.
    /// </summary>
    private void PassQuickly(float seconds)
    {
        for (var left = seconds; left > 0; left -= 0.1f)
            World.Advance(0.1f);
    }

    /// <summary>
    /// Walking into the box counts one kick, however long the push lasts, and two shots in a row
    /// count one destruction.
    /// </summary>
    [Fact]
    public void ABoxCountsItsFirstKickAndItsEnd()
    {
        // Half the box's height is 0.25, so it starts resting on the floor, in the way of a player
        // walking forward.
        var box = new SceneObject("Box") { Position = new Vector3(0, 0.25f, 2) };
        var shape = box.Add<BoxCollider>(made => made.Size = new Vector3(0.5f));
        box.Add<RigidBody>(body => body.Mass = 2);
        box.Add<UniqueId>(name => name.uniqueId = "A");
        var made = box.Add<Destructible_Physics>(one => (one.isCardboardBox, one.m_collider) = (true, shape));
        Pass(0.5f);
        Input.Press(Key.W);
        Pass(1.2f);
        Input.Release(Key.W);
        Assert.Equal(1, VelornSave.GetInt("Boxes_Kicked", 0, true));
        Assert.True(box.Position.Z > 3, $"lies at {box.Position}");
        made.OnShot(box.Position, Vector3.UnitZ);
        made.OnShot(box.Position, Vector3.UnitZ);
        Pass(0.4f);
        Assert.Equal(1, VelornSave.GetInt("Boxes_Destroyed", 0, true));
        Assert.False(box.Active);
        // The box must not have sunk through the floor by the time it is switched off.
        Assert.True(box.Position.Y > 0);
    }

    /// <summary>What sits fast in the frame stays; the rest flies off, lies about, leaves, and is never missed.</summary>
    [Fact]
    public void AWindowBreaksAndIsWholeAgain()
    {
        var place = new SceneObject("Window") { Position = new Vector3(0, 1, 10) };
        var shards = new BreakableWindowPart[4];
        var window = place.Add<BreakableWindowController>(made =>
        {
            made.partsHolder = new SceneObject("Shards", place);
            for (var i = 0; i < shards.Length; i++)
            {
                var shard = new SceneObject("Shard", made.partsHolder) { LocalPosition = new Vector3(i, 0, 0) };
                // Collider and body start disabled and the body kinematic, so a shard stays in
                // place until the break frees it.
                shard.Add<BoxCollider>(box => (box.Size, box.Enabled) = (new Vector3(0.4f, 0.4f, 0.03f), false));
                shard.Add<RigidBody>(body => (body.Mass, body.IsKinematic, body.Enabled) = (25, true, false));
                // Only shard 0 is a support, which is why it alone is expected to remain in the
                // checks below.
                shards[i] = shard.Add<BreakableWindowPart>(part => (part.isSupport, part.m_associatedWindow) = (i == 0, made));
            }
            (made.allParts, made.fakeBreakParts) = (shards, [shards[1]]);
            // Positions and scales are recorded by hand in the order of allParts, so index i must
            // mean the same shard in each array.
            made.originalPositions = [.. shards.Select(shard => shard.Object.LocalPosition)];
            made.originalScales = [.. shards.Select(_ => Vector3.One)];
        });
        window.ExplosionOccured(place.Position - new Vector3(0, 0, 3), 60);
        // Shard 1 stands at (1, 1, 10) and the blast at (0, 1, 7), an offset of (1, 0, 3). Times
        // force over mass, 60 / 25 = 2.4, that gives (2.4, 0, 7.2).
        Assert.Equal(new Vector3(2.4f, 0, 7.2f), shards[1].m_rigidBody!.Velocity);
        Pass(2);
        Assert.Equal([true, false, false, false], shards.Select(shard => shard.IsKinematic()));
        Assert.All(shards[1..], shard => Assert.True(shard.Object.Position.Z > 12 && shard.Object.Position.Y < 0.5f));

        window.UnbreakInstant();
        Pass(1);
        Assert.Equal(window.originalPositions, shards.Select(shard => shard.Object.LocalPosition));
        window.FakeBreak();
        // A fake break hides just the shards listed in fakeBreakParts, here shard 1.
        Assert.Equal([true, false, true, true], shards.Select(shard => shard.Object.Active));

        window.UnbreakInstant();
        window.ExplosionOccured(place.Position - new Vector3(0, 0, 3), 60);
        PassQuickly(32);
        Assert.Equal([true, false, false, false], shards.Select(shard => shard.Exists()));
        // Three shards no longer exist by now, and restoring must cope with that and still clear
        // the broken state.
        window.UnbreakInstant();
        Assert.False(window.broken);
    }

    /// <summary>Three columns of four bricks across z = 8, that stand on the floor.</summary>
    private static DestructibleWall Wall()
    {
        var wall = new SceneObject("Wall") { Position = new Vector3(0, 0, 8) }.Add<DestructibleWall>();
        for (var i = 0; i < 12; i++)
        {
            // The remainder picks the column and the quotient the row: brick 7 gets x = 0 and y =
            // 0.75. Bricks are slightly smaller than their spacing, 0.56 against 0.6 and 0.27
            // against 0.3, so neighbours do not overlap.
            var brick = new SceneObject("Brick", wall.Object) { LocalPosition = new Vector3(i % 3 * 0.6f - 0.6f, i / 3 * 0.3f + 0.15f, 0), Tag = "Destructible" };
            brick.Add<BoxCollider>(box => box.Size = new Vector3(0.56f, 0.27f, 0.27f));
            brick.Add<RigidBody>(body => (body.Mass, body.IsKinematic, body.Enabled) = (9, true, false));
            brick.Add<BrickMaterialController>(made => made.associatedWall = wall);
        }
        // Called once the bricks are in place, so that the wall can gather them; the tests read
        // them from allParts.
        wall.GetAllBricks();
        return wall;
    }
}
