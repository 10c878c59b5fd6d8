using System.Globalization;
using System.Net.Sockets;
using System.Security.Cryptography.X509Certificates;
using Microsoft.Data.Sqlite;

namespace Wemble.LocalServices;

/// <summary>Runs the server without a game, so that several players can share it.</summary>
static class Program
{
    const string UsualAddress = "http://127.0.0.1:7350";

    const string Help = $"""
        --data DIR            where its database is kept (required)
        --listen URL          {UsualAddress} unless told otherwise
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
        string listenText = ValueOf("--listen") ?? UsualAddress;
        if (!Uri.TryCreate(listenText, UriKind.Absolute, out var listen) || listen.Scheme is not ("http" or "https"))
            return Fail($"--listen wants an address such as {UsualAddress}, with a port up to 65535. It can't be '{listenText}'.");

        string? certificateFile = ValueOf("--certificate");
        bool isSafe = listen.Scheme == "https" ? certificateFile != null : listen.IsLoopback || args.Contains("--plain");
        if (!isSafe) return Fail("Passwords would travel in the clear: listen on https with --certificate, or say --plain.");

        TimeProvider clock = TimeProvider.System;
        if (ValueOf("--now") is { } nowText)
        {
            if (!DateTimeOffset.TryParse(nowText, CultureInfo.InvariantCulture, out var now)) return Fail(Help);
            clock = new MovedClock(now - TimeProvider.System.GetUtcNow());
        }

        string? backupFolder = ValueOf("--backup");
        try
        {
            if (backupFolder != null)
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
        catch (SqliteException e) when (Database.IsDamage(e))
        {
            return Fail($"The database in '{dataFolder}' is damaged: put a backup in its place, or say --anew to begin without players.");
        }
        catch (SqliteException e) when (backupFolder != null) { return Fail($"No backup was made in '{backupFolder}': {e.Message}"); }
        catch (SqliteException e) { return Fail($"The database in '{dataFolder}' can't be used: {e.Message}"); }
        catch (SocketException e) { return Fail($"The server can't listen on {listen}: {e.Message}"); }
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
