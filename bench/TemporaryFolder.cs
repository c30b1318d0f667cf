namespace Velorn.Bench;

/// <summary>A folder for the length of a measurement.</summary>
internal sealed class TemporaryFolder : IDisposable
{
    public string Path { get; } = Directory.CreateTempSubdirectory("velorn-bench-").FullName;

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
