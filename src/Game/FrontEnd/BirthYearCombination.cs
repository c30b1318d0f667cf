namespace Velorn.Game.FrontEnd;

/// <summary>Makes the player's birth year the code of a keypad.</summary>
public sealed class BirthYearCombination : Component;
