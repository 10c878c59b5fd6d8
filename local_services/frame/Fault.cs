namespace Wemble.LocalServices;

/// <summary>What goes wrong with the requests whose path starts so; <c>"player/signup"</c> may leave out the API's prefix.</summary>
public sealed record Fault(string Path)
{
    /// <summary>For the next so many requests; null: for all.</summary>
    public int? Times { get; set; }

    /// <summary>Of those, only this share, by chance.</summary>
    public double Share { get; init; } = 1;
    public double LateSeconds { get; init; }
    public bool NeverAnswers { get; init; }

    /// <summary>Answered with this status, and not done.</summary>
    public int? Status { get; init; }
    public bool IsCutInHalf { get; init; }
    public bool IsUnreachable { get; init; }
    public bool IsNameUnknown { get; init; }

    /// <summary>Done, but the caller never hears of it.</summary>
    public bool LosesReply { get; init; }
    public int? BytesPerSecond { get; init; }
}
