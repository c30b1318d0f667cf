using System.Diagnostics;
using System.Net;
using System.Net.Sockets;

namespace Velorn.Tests;

/// <summary>A real server on this machine, with one user who may do everything in one folder.</summary>
internal sealed class FtpServer : IDisposable
{
    public const string User = "builder", Password = "a+secret";

    private const string Python = "/usr/bin/python3";

    private readonly Process process;

    public FtpServer(string folder)
    {
        Assert.SkipUnless(File.Exists(Python) && HasServer(), "python3-pyftpdlib is not installed");
        using (var free = new TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            Port = ((IPEndPoint)free.LocalEndpoint).Port;
        }
        process = Run("-m", "pyftpdlib", "-i", "127.0.0.1", "-p", $"{Port}", "-w", "-d", folder, "-u", User, "-P", Password);
        using var ready = new ManualResetEventSlim();
        process.ErrorDataReceived += (_, line) =>
        {
            if (line.Data?.Contains("starting FTP server") == true)
                ready.Set();
        };
        process.BeginErrorReadLine();
        Assert.True(ready.Wait(TimeSpan.FromSeconds(20)), "The server does not start");
    }

    public int Port { get; }

    private static bool HasServer()
    {
        using var check = Run("-c", "import pyftpdlib");
        check.WaitForExit();
        return check.ExitCode == 0;
    }

    private static Process Run(params string[] arguments) =>
        Process.Start(new ProcessStartInfo(Python, arguments) { RedirectStandardError = true, RedirectStandardOutput = true })!;

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
    }
}
