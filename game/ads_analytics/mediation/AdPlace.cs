namespace Wemble.AdsAnalytics;

/// <summary>A placement of either family: both are asked for and shown in the same way.</summary>
public readonly record struct AdPlace(string Name, bool IsRewarded)
{
    public static implicit operator AdPlace(VideoAdType type) => new($"{type}", IsRewarded: true);
    public static implicit operator AdPlace(InterstitialAdType type) => new($"{type}", IsRewarded: false);

    public override string ToString() => Name;
}
