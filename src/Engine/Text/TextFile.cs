using System.Text;

namespace Velorn.Engine.Text;

/// <summary>
/// A file of texts, made to be edited by hand:
/// <code>
/// # A line for the translator.
/// Chapter1 = Discovery
/// Credits_Text =
///     First line,
///     second line.
/// </code>
/// Indented lines belong to the text above them, each as a line of its own. Nothing needs to be escaped.
/// </summary>
public static class TextFile
{
    public static Dictionary<string, string> Read(TextReader reader)
    {
        var texts = new Dictionary<string, string>();
        var text = new StringBuilder();
        string? key = null;
        var emptyLines = 0;

        void Finish()
        {
            if (key != null)
                texts[key] = text.ToString();
            key = null;
            text.Clear();
            emptyLines = 0;
        }

        while (reader.ReadLine() is { } line)
        {
            if (string.IsNullOrWhiteSpace(line))
            {
                // They count only when the text goes on after them.
                emptyLines++;
                continue;
            }
            if (char.IsWhiteSpace(line[0]) && key != null)
            {
                if (text.Length > 0)
                    text.Append('\n', emptyLines + 1);
                text.Append(line.Trim());
                emptyLines = 0;
                continue;
            }
            Finish();
            var equals = line.IndexOf('=');
            if (line[0] == '#' || equals < 0)
                continue;
            key = line[..equals].Trim();
            text.Append(line.AsSpan(equals + 1).Trim());
        }
        Finish();
        return texts;
    }

    /// <summary>
    /// Opens the texts of a language among the program's assets: the file of its name, and all in the folder of its
    /// name. Null when there is none.
    /// </summary>
    public static TextReader? OpenAsset(string language)
    {
        var path = Files.Assets.PathOf(Path.Combine("Texts", language));
        var files = new List<string>();
        if (File.Exists(path + ".txt"))
            files.Add(path + ".txt");
        if (Directory.Exists(path))
            files.AddRange(Directory.GetFiles(path, "*.txt").Order(StringComparer.Ordinal));
        return files.Count == 0 ? null : new StringReader(string.Join('\n', files.Select(ReadAll)));
    }

    /// <summary>The game goes on without the texts of one file.</summary>
    private static string ReadAll(string path)
    {
        try
        {
            return File.ReadAllText(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The texts in {path} are missing: {error.Message}");
            return "";
        }
    }
}
