namespace Wemble.LocalServices;

/// <summary>Simulated trouble with the server.</summary>
/// <param name="Path">All requests whose path starts with this are affected. The prefix of the API can be left out, as in
/// "player/signup".</param>
public sealed record Fault(string Path)
{
    /// <summary>How many more requests are affected. Each of them lowers it by one. Null: all.</summary>
    public int? Times { get; set; }

    /// <summary>How likely it is that a request is affected, from 0 to 1.</summary>
    public double Share { get; init; } = 1;

    /// <summary>How long the answer takes.</summary>
    public double LateSeconds { get; init; }
    public bool NeverAnswers { get; init; }

    /// <summary>The server answers with this status and doesn't do what was requested.</summary>
    public int? Status { get; init; }

    /// <summary>Only the first half of the answer arrives.</summary>
    public bool IsCutInHalf { get; init; }
    public bool IsUnreachable { get; init; }

    /// <summary>The server's name can't be found.</summary>
    public bool IsNameUnknown { get; init; }

    /// <summary>The server does what was requested, but the answer is lost.</summary>
    public bool LosesReply { get; init; }
    public int? BytesPerSecond { get; init; }
}
