namespace Velorn.Engine.Audio;

/// <summary>
/// What one voice needs next of a long sound. A thread of its own keeps some seconds ahead of the voice, and goes on from the
/// end to the beginning, so that a loop has no gap; the mixer takes what is there and never waits.
/// </summary>
internal sealed class SoundStream
{
    private const int PieceFrames = 16384;

    /// <summary>More than four seconds: loading a scene may keep all cores busy.</summary>
    private const int MostPieces = 12;

    private readonly AudioClip clip;
    private readonly int pieceCount;
    private readonly short[][] pieces = new short[MostPieces][];

    /// <summary>Which piece of the sound lies where; -1 while there is none.</summary>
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

    /// <summary>Tells where the voice is. Everything shortly after it will be there soon.</summary>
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

    /// <summary>Reads no more. What is there stays, for a voice that fades out.</summary>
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
            // After a jump the piece may have made way for another one just now.
            Interlocked.MemoryBarrier();
            return held[i] == piece;
        }
        // What cannot be read is silent, so that whoever waits for the end is not kept.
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

    /// <summary>Whatever lies between is read too, and thrown away: jumps forward are rare.</summary>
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
