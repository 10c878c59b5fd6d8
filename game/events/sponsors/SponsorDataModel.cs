namespace Wemble.Events;

/// <summary>
/// The data that the server sends for a sponsor's billboard or start screen. SAVE: don't rename, because the server uses these names.
/// </summary>
public sealed class SponsorDataModel
{
    public string AdjustAnalyticKey = "", LinkUrl = "";
}
