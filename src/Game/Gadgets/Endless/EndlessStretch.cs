namespace Velorn.Game.Gadgets;

/// <summary>What the way from one corner to the next is made of.</summary>
/// <param name="Variants">How many kinds of such rooms there are; 0 for the usual number.</param>
/// <param name="Corner">The corner at its end, in the same style.</param>
public sealed record EndlessStretch(EndlessPart.Type Type, EndlessPart.Difficulty Difficulty, int Variants, EndlessPart.Variant Corner);
