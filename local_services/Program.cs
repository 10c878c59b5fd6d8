using System.Globalization;
using System.Security.Cryptography.X509Certificates;

namespace Wemble.LocalServices;

/// <summary>The server alone, for a family or a club.</summary>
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

    static readonly string[] withValue = ["--data", "--listen", "--certificate", "--now", "--backup", "--push", "--url"], alone = ["--plain", "--anew"];

    static int Main(string[] args)
    {
        if (!IsUnderstood(args)) return Fail(Help);
        string? After(string name) => args.SkipWhile(word => word != name).Skip(1).FirstOrDefault();
        if (After("--data") is not { } data || !Uri.TryCreate(After("--listen") ?? "http://127.0.0.1:7350", UriKind.Absolute, out var listen)) return Fail(Help);
        string? certificate = After("--certificate");
        if (listen.Scheme == "https" ? certificate == null : !listen.IsLoopback && !args.Contains("--plain"))
            return Fail("Passwords would travel in the clear: listen on https with --certificate, or say --plain.");
        var now = TimeProvider.System.GetUtcNow();
        if (After("--now") is { } moment && !DateTimeOffset.TryParse(moment, CultureInfo.InvariantCulture, out now)) return Fail(Help);
        try
        {
            if (After("--backup") is { } copy)
            {
                World.BackUp(data, copy);
                return 0;
            }
            using var world = World.Open(data, args.Contains("--now") ? new MovedClock(now - TimeProvider.System.GetUtcNow()) : TimeProvider.System, mayBeginAnew: args.Contains("--anew"));
            if (After("--push") is { } topic)
            {
                PushFeature.Send(world, topic, After("--url") ?? "");
                return 0;
            }
            using var identity = certificate == null ? null : Load(certificate);
            using var door = new NetworkDoor(world, listen, certificate: identity);
            foreach (var address in MachineNames.For(door.Address, identity)) Console.WriteLine($"Games join with: --server {address}");
            // Whatever was answered is on the disk: any signal may end it.
            using var never = new ManualResetEventSlim();
            never.Wait();
            return 0;
        }
        catch (System.Data.Common.DbException e) { return Fail($"The database in '{data}' can't be used: {e.Message}"); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or System.Security.Cryptography.CryptographicException) { return Fail(e.Message); }
    }

    /// <summary>A mistyped errand, or a backup to nowhere, would start a second server on the same data.</summary>
    static bool IsUnderstood(string[] words)
    {
        for (int i = 0; i < words.Length; i++)
            if (!alone.Contains(words[i]) && (!withValue.Contains(words[i]) || ++i == words.Length || words[i] == "" || words[i].StartsWith("--", StringComparison.Ordinal))) return false;
        return true;
    }

    /// <summary>By a detour: Windows doesn't serve with a key that was only read from a text.</summary>
    static X509Certificate2 Load(string file)
    {
        using var read = X509Certificate2.CreateFromPemFile(file);
        return X509CertificateLoader.LoadPkcs12(read.Export(X509ContentType.Pkcs12), password: null);
    }

    sealed class MovedClock(TimeSpan by) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + by;
    }

    static int Fail(string why)
    {
        Console.Error.WriteLine(why);
        return 1;
    }
}
