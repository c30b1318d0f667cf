namespace Velorn.Engine.Interface;

/// <summary>The vector drawings that sprites and labels show by name.</summary>
public static class Drawings
{
    public static bool Has(string name) => false;
}
