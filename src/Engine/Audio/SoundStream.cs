namespace Velorn.Engine.Audio;

/// <summary>
/// Loads a long clip piece by piece for one voice, on its own thread, some seconds ahead. After the end it continues with the
/// beginning, so that loops have no gap. The mixer takes what is loaded and never waits.
/// </summary>
internal sealed class SoundStream
{
    private const int PieceFrames = 16384;

    /// <summary>More than four seconds, because loading a scene may use all cores.</summary>
    private const int MostPieces = 12;

    private readonly AudioClip clip;
    private readonly int pieceCount;
    private readonly short[][] pieces = new short[MostPieces][];

    /// <summary>The piece in each buffer, or -1.</summary>
    private readonly int[] held = new int[MostPieces];

    private readonly AutoResetEvent news = new(false);
    private int current;
    private int next;
    private volatile bool isClosed;
    private volatile bool isDamaged;

    /// <param name="frame">Where the voice begins.</param>
    public SoundStream(AudioClip clip, int frame)
    {
        this.clip = clip;
        pieceCount = (clip.Frames + PieceFrames - 1) / PieceFrames;
        current = frame / PieceFrames;
        Array.Fill(held, -1);
        new Thread(Run) { Name = $"Sound {clip.Name}", IsBackground = true }.Start();
    }

    /// <summary>Updates the voice's position, around which pieces are loaded.</summary>
    public void Follow(int frame)
    {
        var piece = frame / PieceFrames;
        if (piece == current)
            return;
        Volatile.Write(ref current, piece);
        news.Set();
    }

    /// <summary>Copies frames, all of them within the sound. False when they have not been read yet.</summary>
    public bool TryCopy(int first, Span<short> target)
    {
        while (!target.IsEmpty)
        {
            var start = first % PieceFrames * clip.Channels;
            var part = target[..Math.Min(target.Length, PieceFrames * clip.Channels - start)];
            if (!TryCopy(first / PieceFrames, start, part))
                return false;
            target = target[part.Length..];
            first += part.Length / clip.Channels;
        }
        return true;
    }

    /// <summary>Stops loading. Loaded pieces stay, for a voice that fades out.</summary>
    public void Close()
    {
        isClosed = true;
        news.Set();
    }

    private bool TryCopy(int piece, int start, Span<short> target)
    {
        for (var i = 0; i < MostPieces; i++)
        {
            if (Volatile.Read(ref held[i]) != piece)
                continue;
            pieces[i].AsSpan(start, target.Length).CopyTo(target);
            // The piece may just have been replaced after a jump.
            Interlocked.MemoryBarrier();
            return held[i] == piece;
        }
        // Unreadable parts are silent, so that nobody waits for ever.
        target.Clear();
        return isDamaged;
    }

    private void Run()
    {
        try
        {
            using var reader = clip.OpenReader();
            while (!isClosed)
            {
                if (!ReadPiece(reader))
                    news.WaitOne();
            }
        }
        catch (Exception error)
        {
            Log.Error($"Sound {clip.Name} is damaged: {error.Message}");
            isDamaged = true;
        }
    }

    /// <summary>Reads the first missing piece. False when all are there.</summary>
    private bool ReadPiece(OggReader reader)
    {
        var start = Volatile.Read(ref current);
        for (var ahead = 0; ahead < Math.Min(MostPieces, pieceCount); ahead++)
        {
            var piece = (start + ahead) % pieceCount;
            if (Array.IndexOf(held, piece) >= 0)
                continue;
            // Of all others that are needed there are fewer than places.
            var place = Array.FindIndex(held, one => one < 0 || (one - start + pieceCount) % pieceCount >= MostPieces);
            Interlocked.Exchange(ref held[place], -1);
            ReadTo(piece, reader, pieces[place] ??= new short[PieceFrames * clip.Channels]);
            if (!isClosed)
                Volatile.Write(ref held[place], piece);
            return true;
        }
        return false;
    }

    /// <summary>Decodes and discards what is in between, as jumps forward are rare.</summary>
    private void ReadTo(int piece, OggReader reader, short[] target)
    {
        if (piece < next)
        {
            reader.Restart();
            next = 0;
        }
        while (next <= piece && !isClosed)
        {
            var done = 0;
            int count;
            while (done < target.Length && (count = reader.Read(target.AsSpan(done))) > 0)
                done += count * clip.Channels;
            // A file may be shorter than it says.
            Array.Clear(target, done, target.Length - done);
            next++;
        }
    }
}
