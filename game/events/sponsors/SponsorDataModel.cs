namespace Wemble.Events;

/// <summary>What the server sends with a sponsor's billboard or splash. SAVE: the names.</summary>
public sealed class SponsorDataModel
{
    public string AdjustAnalyticKey = "", LinkUrl = "";
}
