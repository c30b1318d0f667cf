namespace Velorn.Game.Foundation;

/// <summary>The player's folder for documents. Saves don't go there in this edition.</summary>
public static class GetDocumentsPath
{
    public static string GetMyDocuments() => "";
}
