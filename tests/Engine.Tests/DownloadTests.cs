/*
 * Lets Download fetch from a small TCP server in the same process, and checks what is on the disk
 * afterwards. Serve starts a task that answers one caller with a prepared head and body, and
 * returns the address for Fetch, which begins the download on the world's background work. Tests
 * then call Background.Finish before they look at the result. The target file and the downloads'
 * working files share one temporary folder, so leftovers can be counted there.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Velorn.Engine.Tests;

/// <summary>Against a server in this process that does what servers do when they fail.</summary>
public sealed class DownloadTests : IDisposable
{
    /// <summary>
    /// Begins with the four bytes that Fetch demands as the start of a file, 300,004 bytes in all.
    /// </summary>
    private static readonly byte[] content = [.. "OggS"u8, .. new byte[300_000]];

    private readonly string folder = Directory.CreateTempSubdirectory("velorn").FullName;
    private readonly TcpListener server = new(IPAddress.Loopback, 0);
    private readonly World world = new();
    /// <summary>
    /// Holds back server tasks that are to stall; Dispose sets it.
    /// </summary>
    private readonly ManualResetEventSlim ended = new();

    public DownloadTests() => server.Start();

    private string Path => System.IO.Path.Combine(folder, "music.ogg");

    public void Dispose()
    {
        // Comes first, so that stalled server tasks can go on and close their connections before
        // the listener and the folder go away.
        ended.Set();
        server.Dispose();
        world.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Answers one request, and then does not move until the test is over.</summary>
    private string Serve(string head, byte[] body, bool stays = false)
    {
        Task.Run(() =>
        {
            using var caller = server.AcceptTcpClient();
            var stream = caller.GetStream();
            // The request is read but not looked at; every caller gets the same prepared answer.
            _ = stream.Read(new byte[4096]);
            try
            {
                stream.Write(Encoding.ASCII.GetBytes(head.Replace("\n", "\r\n") + "\r\n\r\n"));
                stream.Write(body);
                // Keeps the connection open without sending more, which is a stall. Without this
                // the caller is disposed at once, which the game sees as the end of the answer or
                // as a break.
                if (stays)
                    ended.Wait();
            }
            catch (IOException)
            {
                // The game has hung up.
            }
        }, TestContext.Current.CancellationToken);
        // The listener was opened on port 0, so the system chose a free one, and it has to be
        // asked for here.
        return $"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/music.ogg";
    }

    /// <summary>
    /// The limit of 1,000,000 bytes lies above the 300,004 of the real content and below both
    /// answers that count as too large.
    /// </summary>
    private Download Fetch(string address, float patience = 10) =>
        new Download(address, Path) { Start = [.. "OggS"u8], Largest = 1_000_000, Patience = patience }.Begin(world.Background);

    private static string Head(long length) => $"HTTP/1.1 200 OK\nContent-Length: {length}";

    /// <summary>
    /// Each row holds a name, the head, the number of bytes sent, whether the server then stalls,
    /// and the expected fault. One of the large answers gives itself away by its announced length
    /// of 2^40 bytes, after which it sends just 1000; the other announces none and is found out
    /// while its 2,000,000 bytes arrive.
    /// </summary>
    public static TheoryData<string, string, int, bool, DownloadFault> Answers => new()
    {
        { "all is well", Head(content.Length), content.Length, false, DownloadFault.None },
        { "nobody knows how long", "HTTP/1.1 200 OK\nConnection: close", content.Length, false, DownloadFault.None },
        { "an error", "HTTP/1.1 404 Not Found\nContent-Length: 0", 0, false, DownloadFault.Refused },
        { "breaks off", Head(content.Length), 1000, false, DownloadFault.NoAnswer },
        { "stalls", Head(content.Length), 1000, true, DownloadFault.NoAnswer },
        { "huge", Head(1L << 40), 1000, true, DownloadFault.TooLarge },
        { "does not say that it is huge", "HTTP/1.1 200 OK\nConnection: close", 2_000_000, false, DownloadFault.TooLarge },
        { "empty", Head(0), 0, false, DownloadFault.WrongContent },
    };

    [Theory]
    [MemberData(nameof(Answers))]
    public void Only_a_whole_file_gets_its_name(string what, string head, int sent, bool stalls, DownloadFault fault)
    {
        Assert.NotEmpty(what);
        // An older file stands in the way on purpose: a failed download must leave it as it is, a
        // whole one must replace it.
        File.WriteAllText(Path, "the old one");
        // A case longer than the content is filled up with zeros, a shorter one is cut off.
        var body = new byte[sent];
        content.AsSpan(0, Math.Min(sent, content.Length)).CopyTo(body);
        // A stalled answer ends only when the patience runs out, so these cases get 0.3 s to keep
        // the test quick.
        var download = Fetch(Serve(head, body, stalls), stalls ? 0.3f : 10);
        world.Background.Finish();
        Assert.Equal((true, fault == DownloadFault.None, fault), (download.IsDone, download.IsSaved, download.Fault));
        Assert.Equal(fault == DownloadFault.None ? content : Encoding.ASCII.GetBytes("the old one"), File.ReadAllBytes(Path));
        // The target must be alone in the folder, so a partial file left behind fails here,
        // whatever its name.
        Assert.Single(Directory.GetFiles(folder));
    }

    [Fact]
    public void What_is_not_what_it_claims_to_be_is_refused()
    {
        // The length is right and the answer is a success, so only the first bytes can tell that
        // this is a page and not music.
        var download = Fetch(Serve(Head(20), Encoding.ASCII.GetBytes("<html>Please log in")));
        world.Background.Finish();
        Assert.Equal(DownloadFault.WrongContent, download.Fault);
        Assert.Empty(Directory.GetFiles(folder));
    }

    [Fact]
    public void It_can_be_left_at_any_time_and_begun_anew()
    {
        var first = Fetch(Serve(Head(content.Length), content[..1000], stays: true));
        // Progress becomes visible while the world advances. Waiting for it also makes sure that
        // the first server task has its caller, so the second download can't be answered by it.
        while (first.Progress == 0)
            world.Advance(0.01f);
        // 1000 of 300,004 bytes are about 0.0033.
        Assert.InRange(first.Progress, 0.001f, 0.01f);
        first.Stop();
        var second = Fetch(Serve(Head(content.Length), content));
        world.Background.Finish();
        Assert.Equal((false, true, 1f), (first.IsSaved, second.IsSaved, second.Progress));
        Assert.Equal(content, File.ReadAllBytes(Path));
    }

    [Fact]
    public void A_folder_on_this_computer_serves_as_well()
    {
        var shelf = System.IO.Path.Combine(folder, "shelf with ä.ogg");
        File.WriteAllBytes(shelf, content);
        // AbsoluteUri escapes the space and the ä, so the download has to undo that to find the
        // file. The x makes the name of a file that does not exist.
        var (there, missing) = (Fetch(new Uri(shelf).AbsoluteUri), Fetch(new Uri(shelf + "x").AbsoluteUri));
        world.Background.Finish();
        Assert.Equal((true, DownloadFault.Refused), (there.IsSaved, missing.Fault));
    }

    [Fact]
    public void Nobody_there_is_told_too()
    {
        // Read while the listener still runs, because the chosen port belongs to its open socket.
        // After the stop nobody listens there.
        var port = ((IPEndPoint)server.LocalEndpoint).Port;
        server.Stop();
        var download = Fetch($"http://127.0.0.1:{port}/music.ogg");
        world.Background.Finish();
        Assert.Equal(DownloadFault.NoAnswer, download.Fault);
    }
}
