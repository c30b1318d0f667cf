namespace Velorn.Game.Gadgets;

using Kind = EndlessPart.Type;

/// <summary>Chooses the next room, and computes where it is placed.</summary>
public sealed partial class EndlessManager
{
    private static readonly Vector3 firstPlace = new(0, 0, 8);

    /// <summary>In the order in which they are met first. Later they come at random, without the first one.</summary>
    public List<EndlessStretch> stretches = [new(Kind.JUMPS, EndlessPart.Difficulty.EASY, 0, EndlessPart.Variant.V1)];

    private EndlessStretch? lastStretch;

    private EndlessStretch ChooseStretch()
    {
        if (roomSetsSpawned <= stretches.Count)
            return stretches[Math.Max(0, roomSetsSpawned - 1)];
        var others = stretches.Skip(1).Where(one => one != lastStretch).ToArray();
        return others.Length == 0 ? stretches[0] : others[Random.Shared.Next(others.Length)];
    }

    private static EndlessPart.Variant AnyVariantOf(EndlessStretch stretch) =>
        stretch.Variants == 0 ? GetRandomVariantNumber(stretch.Type) : (EndlessPart.Variant)Random.Shared.Next(stretch.Variants);

    /// <summary>Relative to the holder of the copies.</summary>
    public Vector3 currentSpawnPosition = firstPlace;
    public Vector3 currentSpawnEuler;

    /// <summary>The corridor's direction: "X", "-X", "Y", "-Y", "Z" or "-Z".</summary>
    public string axisToIncrement = "Z";

    public void SpawnNextRoom(EndlessPart.Type _type, EndlessPart.Difficulty _difficulty, EndlessPart.Variant _variant)
    {
        if (allPartsLibrary.Find(one => (one.type, one.difficulty, one.variant) == (_type, _difficulty, _variant)) is not { } source)
            return;
        var copy = source.Object.Copy(dynamicPartsHolder);
        (copy.LocalPosition, copy.LocalAngles) = (currentSpawnPosition, currentSpawnEuler);
        copy.SetActive(true);
        currentPartsCount++;
        var part = copy.Get<EndlessPart>()!;
        allCurrentParts.Add(part);
        part.start = (int)firstPlace.Z + laidLength;
        laidLength += source.length;
        MarkBest(part);
        currentSpawnPosition += Ahead * source.length;
    }

    private Vector3 Ahead => axisToIncrement switch
    {
        "X" => Vector3.UnitX,
        "-X" => -Vector3.UnitX,
        "Y" => Vector3.UnitY,
        "-Y" => -Vector3.UnitY,
        "-Z" => -Vector3.UnitZ,
        _ => Vector3.UnitZ,
    };

    /// <summary>The next room follows at the end of the corner's arm.</summary>
    private void Turn(EndlessPart corner)
    {
        var (ahead, right) = (Ahead, new Vector3(Ahead.Z, 0, -Ahead.X));
        // The corner was laid as if it led straight on.
        var entry = currentSpawnPosition - ahead * corner.length;
        currentSpawnPosition = entry + ahead * 2 * corner.width + right * corner.Side * 1.5f * corner.width;
        currentSpawnEuler.Y = (currentSpawnEuler.Y + 90 * corner.Side + 360) % 360;
        axisToIncrement = currentSpawnEuler.Y switch { 90 => "X", 180 => "-Z", 270 => "-X", _ => "Z" };
    }
}
