namespace Velorn.Game.Services;

/// <summary>What is known of a save slot in the cloud without opening it.</summary>
public sealed record SavedGameSlot(string FileName, string Description = "", TimeSpan TotalPlayTime = default);
