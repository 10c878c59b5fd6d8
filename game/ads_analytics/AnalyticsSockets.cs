namespace Wemble.AdsAnalytics;

public sealed class AnalyticsSockets
{
    /// <summary>The id of the first task of the story's day that is not finished.</summary>
    public Socket<Func<int?>> StateLevel { get; } = new();
}
