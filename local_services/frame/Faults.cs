using System.Text.Json;

namespace Wemble.LocalServices;

/// <summary>The troubles of a world: set by a test, or listed in faults.json in its data folder. Never over HTTP.</summary>
public sealed class Faults(string? file)
{
    readonly List<Fault> faults = [];
    readonly Random chance = new(1);
    DateTime readAt;

    public void Add(Fault fault)
    {
        lock (faults) faults.Add(fault);
    }

    public void Clear()
    {
        lock (faults) faults.Clear();
    }

    /// <exception cref="HttpRequestException">The connection breaks.</exception>
    internal async Task<Reply> Around(Request request, Func<Task<Reply>> answer, TimeProvider clock, CancellationToken cancel)
    {
        if (Take(request.Path) is not { } fault) return await answer();
        if (fault.IsNameUnknown) throw new HttpRequestException(HttpRequestError.NameResolutionError, "The name is not known.");
        if (fault.IsUnreachable) throw new HttpRequestException(HttpRequestError.ConnectionError, "The connection was refused.");
        await Task.Delay(fault.NeverAnswers ? Timeout.InfiniteTimeSpan : TimeSpan.FromSeconds(fault.LateSeconds), clock, cancel);
        var reply = fault.Status is { } status ? Reply.Of(new { message = "The server is in trouble." }, status) : await answer();
        if (fault.LosesReply) throw new HttpRequestException(HttpRequestError.ResponseEnded, "The connection broke.");
        if (fault.BytesPerSecond is > 0 and int speed) await Task.Delay(TimeSpan.FromSeconds((double)reply.Body.Length / speed), clock, cancel);
        return fault.IsCutInHalf ? reply with { Body = reply.Body[..(reply.Body.Length / 2)] } : reply;
    }

    Fault? Take(string path)
    {
        lock (faults)
        {
            ReadFile();
            var fault = faults.Find(fault => fault.Times is null or > 0 && Hits(fault, path) && chance.NextDouble() < fault.Share);
            if (fault != null) fault.Times--;
            return fault;
        }
    }

    static bool Hits(Fault fault, string path) => path.StartsWith(fault.Path.StartsWith('/') ? fault.Path : Routes.Api + fault.Path, StringComparison.Ordinal);

    void ReadFile()
    {
        if (file == null || File.GetLastWriteTimeUtc(file) == readAt) return;
        if (readAt != default) faults.Clear();
        readAt = File.GetLastWriteTimeUtc(file);
        try { faults.AddRange(File.Exists(file) ? JsonSerializer.Deserialize<Fault[]>(File.ReadAllText(file), Json.Options) ?? [] : []); }
        catch (Exception e) when (e is JsonException or IOException) { Console.Error.WriteLine($"{file} can't be read: {e.Message}"); }
    }
}
