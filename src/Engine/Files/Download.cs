namespace Velorn.Engine.Files;

/// <summary>Why a download failed.</summary>
public enum DownloadFault
{
    None,

    /// <summary>No connection, or it broke off.</summary>
    NoAnswer,

    /// <summary>The file does not exist.</summary>
    Refused,

    TooLarge,

    /// <summary>The content is not what was expected.</summary>
    WrongContent,

    /// <summary>The file could not be written.</summary>
    NotSaved,
}

/// <summary>
/// Downloads a file from the web or from a local folder ("file:"). Runs in the background,
/// can be stopped, and only gives the file its final name when it is complete.
/// </summary>
public sealed class Download(string address, string path)
{
    private static readonly HttpClient web = new() { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>Only one download writes at a time. A stopped one releases this at once.</summary>
    private static readonly Lock saving = new();

    private readonly CancellationTokenSource stop = new();
    private volatile float progress;

    /// <summary>The bytes with which a valid file begins.</summary>
    public required byte[] Start { get; init; }

    public long Largest { get; init; } = 64 << 20;

    /// <summary>Seconds without any data until it fails.</summary>
    public float Patience { get; init; } = 15;

    /// <summary>
    /// Validates the complete file in the background, before it gets its name. Throws an <see cref="InvalidDataException"/> if the
    /// content is wrong.
    /// </summary>
    public Action<Stream>? Check { get; init; }

    public string Address => address;

    public string Path => path;

    /// <summary>0 to 1. Stays 0 if the server does not tell the length.</summary>
    public float Progress => progress;

    /// <summary>Finished, failed or stopped.</summary>
    public bool IsDone { get; private set; }

    public bool IsSaved { get; private set; }

    public DownloadFault Fault { get; private set; }

    public Download Begin(BackgroundWork background)
    {
        background.Run(Fetch, End, error => End(Explain(error)));
        return this;
    }

    /// <summary>Stops it and deletes the incomplete file.</summary>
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
            // Disposing the stream also disposes the response.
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
