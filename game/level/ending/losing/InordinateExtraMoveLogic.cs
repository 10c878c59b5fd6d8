namespace Wemble.Level;

/// <summary>Counts the levels lost since the last win, and what a continue brings more for them. Tournament levels count apart.</summary>
/// <param name="matchType">"Common" or "Tournament". SAVE: part of the key's name.</param>
public sealed class InordinateExtraMoveLogic(InordinateExtraMoveConfig inordinateExtraMoveConfig, string matchType)
{
    readonly string key = "Inordinate_Extra_Move_Loses_Count_" + matchType;
    readonly Prefs prefs = Run.Current.Get<Prefs>();

    int Losses => prefs.Int(key);
    int Beyond => Losses + 1 - inordinateExtraMoveConfig.minimumAttemptsRequireToOffer;

    public bool DoesUserConditionsMeetToGetAnOffer() => inordinateExtraMoveConfig.isActive && Beyond >= 0;

    /// <summary>0 in the first turn of the offer.</summary>
    public int GetOfferExtraMove() => Math.Max(0, Beyond) * inordinateExtraMoveConfig.moveAddedPerMoreAttempts;

    public void RecordLose() => prefs.Set(key, Losses + 1);
    public void ResetRecord() => prefs.Set(key, 0);
}
