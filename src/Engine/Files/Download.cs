namespace Velorn.Engine.Files;

/// <summary>Why a download did not come.</summary>
public enum DownloadFault
{
    None,

    /// <summary>Nobody is there, or nothing more comes.</summary>
    NoAnswer,

    /// <summary>There is no such file.</summary>
    Refused,

    TooLarge,

    /// <summary>Something came, but not what was asked for.</summary>
    WrongContent,

    /// <summary>The disk is full, or the place may not be written to.</summary>
    NotSaved,
}

/// <summary>
/// A file on its way from the web, or from a folder on this computer ("file:"), to a place on the disk. It comes beside the game,
/// can be stopped at any time, and has its final name only when all of it is there.
/// </summary>
public sealed class Download(string address, string path)
{
    private static readonly HttpClient web = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>Two at once would write the same file aside. One that was stopped lets go at once.</summary>
    private static readonly Lock saving = new();

    private readonly CancellationTokenSource stop = new();
    private volatile float progress;

    /// <summary>How such a file begins.</summary>
    public required byte[] Start { get; init; }

    public long Largest { get; init; } = 64 << 20;

    /// <summary>For so many seconds nothing may come.</summary>
    public float Patience { get; init; } = 15;

    /// <summary>
    /// Looks at the whole file before it gets its name, beside the game. It throws an <see cref="InvalidDataException"/> if that is
    /// not what it should be.
    /// </summary>
    public Action<Stream>? Check { get; init; }

    public string Address => address;

    public string Path => path;

    /// <summary>0 to 1. A server that does not say how much there is leaves it at 0.</summary>
    public float Progress => progress;

    /// <summary>It has come, failed or been stopped.</summary>
    public bool IsDone { get; private set; }

    public bool IsSaved { get; private set; }

    public DownloadFault Fault { get; private set; }

    public Download Begin(BackgroundWork background)
    {
        background.Run(Fetch, End, error => End(Explain(error)));
        return this;
    }

    /// <summary>Nothing of it stays, unless it was there already.</summary>
    public void Stop()
    {
        IsDone = true;
        stop.Cancel();
    }

    private void End(DownloadFault fault)
    {
        if (IsDone)
            return;
        (IsDone, IsSaved, Fault) = (true, fault == DownloadFault.None, fault);
        if (IsSaved)
            progress = 1;
    }

    private DownloadFault Fetch()
    {
        using var patience = CancellationTokenSource.CreateLinkedTokenSource(stop.Token);
        patience.CancelAfter(TimeSpan.FromSeconds(Patience));
        var (source, length) = Open(patience.Token);
        using (source)
        {
            if (length > Largest)
                throw new Failed(DownloadFault.TooLarge, $"{length} bytes");
            lock (saving)
                AtomicFile.Write(path, file => Copy(source, length, file, patience));
        }
        return DownloadFault.None;
    }

    private (Stream Source, long? Length) Open(CancellationToken token)
    {
        var place = new Uri(address);
        try
        {
            if (place.IsFile)
            {
                var file = new FileStream(place.LocalPath, FileMode.Open, FileAccess.Read, FileShare.Read);
                return (file, file.Length);
            }
            var answer = web.Send(new HttpRequestMessage(HttpMethod.Get, place), HttpCompletionOption.ResponseHeadersRead, token);
            if (!answer.IsSuccessStatusCode)
            {
                answer.Dispose();
                throw new Failed(DownloadFault.Refused, $"the server answers {(int)answer.StatusCode}");
            }
            // Whoever closes the stream closes the answer with it.
            return (answer.Content.ReadAsStream(token), answer.Content.Headers.ContentLength);
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException or UnauthorizedAccessException)
        {
            throw new Failed(DownloadFault.Refused, error.Message);
        }
        catch (Exception error) when (error is HttpRequestException or IOException or OperationCanceledException)
        {
            throw new Failed(DownloadFault.NoAnswer, error.Message);
        }
    }

    private void Copy(Stream source, long? length, Stream file, CancellationTokenSource patience)
    {
        var piece = new byte[64 << 10];
        var sum = 0L;
        while (Read(source, piece, patience) is > 0 and var read)
        {
            for (var i = 0; i < read && sum + i < Start.Length; i++)
            {
                if (piece[i] != Start[sum + i])
                    throw new Failed(DownloadFault.WrongContent, "it begins differently");
            }
            sum += read;
            if (sum > Largest)
                throw new Failed(DownloadFault.TooLarge, $"more than {Largest} bytes");
            file.Write(piece, 0, read);
            if (length > 0)
                progress = (float)(sum / (double)length.Value);
        }
        if (sum < length)
            throw new Failed(DownloadFault.NoAnswer, $"it broke off after {sum} bytes");
        if (sum < Start.Length)
            throw new Failed(DownloadFault.WrongContent, "there is next to nothing in it");
        file.Position = 0;
        Check?.Invoke(file);
    }

    private int Read(Stream source, byte[] piece, CancellationTokenSource patience)
    {
        try
        {
            var read = source.ReadAsync(piece, patience.Token).AsTask().GetAwaiter().GetResult();
            patience.CancelAfter(TimeSpan.FromSeconds(Patience));
            return read;
        }
        catch (Exception error) when (error is IOException or HttpRequestException or OperationCanceledException)
        {
            throw new Failed(DownloadFault.NoAnswer, error.Message);
        }
    }

    private DownloadFault Explain(Exception error)
    {
        var fault = error switch
        {
            Failed failed => failed.Fault,
            InvalidDataException => DownloadFault.WrongContent,
            UriFormatException => DownloadFault.Refused,
            _ => DownloadFault.NotSaved,
        };
        if (!IsDone)
            Log.Warn($"{address} cannot be had: {error.Message}");
        return fault;
    }

    private sealed class Failed(DownloadFault fault, string message) : Exception(message)
    {
        public DownloadFault Fault => fault;
    }
}
