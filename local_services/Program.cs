using System.Globalization;
using System.Security.Cryptography.X509Certificates;

namespace Wemble.LocalServices;

/// <summary>Runs the server without a game, so that several players can share it.</summary>
static class Program
{
    const string Help = """
        --data DIR            where its database is kept (required)
        --listen URL          http://127.0.0.1:7350 unless told otherwise
        --certificate FILE    for https: a PEM file with certificate and key
        --plain               allows http beyond this machine, in a network that you trust
        --now MOMENT          for trying events: its clock begins at, say, 2027-03-20T09:00Z
        --backup DIR          copies the database and its key there, also while the server runs, and ends
        --anew                begins anew what is damaged or missing, instead of stopping. What is left of it is set aside
        --push TOPIC --url URL    sends a message to a topic, and ends. The game's own server has its data in services/ beside the save
        """;

    static readonly string[] optionsWithValue = ["--data", "--listen", "--certificate", "--now", "--backup", "--push", "--url"];
    static readonly string[] optionsWithoutValue = ["--plain", "--anew"];

    static int Main(string[] args)
    {
        if (!AreValid(args)) return Fail(Help);
        string? ValueOf(string option) => args.SkipWhile(arg => arg != option).Skip(1).FirstOrDefault();

        string? dataFolder = ValueOf("--data");
        if (dataFolder == null) return Fail(Help);
        if (!Uri.TryCreate(ValueOf("--listen") ?? "http://127.0.0.1:7350", UriKind.Absolute, out var listen)) return Fail(Help);

        string? certificateFile = ValueOf("--certificate");
        bool isSafe = listen.Scheme == "https" ? certificateFile != null : listen.IsLoopback || args.Contains("--plain");
        if (!isSafe) return Fail("Passwords would travel in the clear: listen on https with --certificate, or say --plain.");

        TimeProvider clock = TimeProvider.System;
        if (ValueOf("--now") is { } nowText)
        {
            if (!DateTimeOffset.TryParse(nowText, CultureInfo.InvariantCulture, out var now)) return Fail(Help);
            clock = new MovedClock(now - TimeProvider.System.GetUtcNow());
        }

        try
        {
            if (ValueOf("--backup") is { } backupFolder)
            {
                World.BackUp(dataFolder, backupFolder);
                return 0;
            }
            using var world = World.Open(dataFolder, clock, mayBeginAnew: args.Contains("--anew"));
            if (ValueOf("--push") is { } topic)
            {
                PushFeature.Send(world, topic, ValueOf("--url") ?? "");
                return 0;
            }
            using var certificate = certificateFile == null ? null : LoadCertificate(certificateFile);
            using var listener = new NetworkListener(world, listen, certificate: certificate);
            foreach (var address in JoinAddresses.For(listener.Address, certificate))
                Console.WriteLine($"Games join with: --server {address}");

            // Run until a signal ends the process. Nothing has to be saved then: each answer is sent after its data is on the disk.
            using var never = new ManualResetEventSlim();
            never.Wait();
            return 0;
        }
        catch (System.Data.Common.DbException e) { return Fail($"The database in '{dataFolder}' can't be used: {e.Message}"); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or System.Security.Cryptography.CryptographicException)
        {
            return Fail(e.Message);
        }
    }

    /// <summary>
    /// Every argument must be known. With "--backup", for example, the program only copies the data. If a mistyped "--backup" were ignored,
    /// it would start a second server instead.
    /// </summary>
    static bool AreValid(string[] args)
    {
        for (int i = 0; i < args.Length; i++)
        {
            if (optionsWithoutValue.Contains(args[i])) continue;
            if (!optionsWithValue.Contains(args[i])) return false;
            i++;  // the option's value
            if (i == args.Length || args[i] == "" || args[i].StartsWith("--", StringComparison.Ordinal)) return false;
        }
        return true;
    }

    /// <summary>
    /// Loads a PEM file, and converts it to PKCS #12 in memory. Windows can't use a key for a server that was read from a PEM file.
    /// </summary>
    static X509Certificate2 LoadCertificate(string file)
    {
        using var certificate = X509Certificate2.CreateFromPemFile(file);
        return X509CertificateLoader.LoadPkcs12(certificate.Export(X509ContentType.Pkcs12), password: null);
    }

    /// <summary>The machine's clock, moved by a fixed time.</summary>
    sealed class MovedClock(TimeSpan offset) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + offset;
    }

    static int Fail(string message)
    {
        Console.Error.WriteLine(message);
        return 1;
    }
}
