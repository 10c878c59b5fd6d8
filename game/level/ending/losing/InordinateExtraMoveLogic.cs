namespace Wemble.Level;

/// <summary>
/// Counts the losses since the last win, and decides how many more moves the player gets for a continue because of them. Tournament levels
/// are counted separately.
/// </summary>
/// <param name="matchType">"Common" or "Tournament". SAVE: don't change it, because it is part of the key's name.</param>
public sealed class InordinateExtraMoveLogic(InordinateExtraMoveConfig inordinateExtraMoveConfig, string matchType)
{
    readonly string key = "Inordinate_Extra_Move_Loses_Count_" + matchType;
    readonly Prefs prefs = Run.Current.Get<Prefs>();

    int RecordedLosses => prefs.Int(key);

    /// <summary>The losses in a row beyond the configured minimum. The current loss isn't recorded yet, so it is added here.</summary>
    int LossesAfterMinimum => RecordedLosses + 1 - inordinateExtraMoveConfig.minimumAttemptsRequireToOffer;

    public bool DoesUserConditionsMeetToGetAnOffer() => inordinateExtraMoveConfig.isActive && LossesAfterMinimum >= 0;

    /// <returns>The number of additional moves. 0 if the player has just reached the minimum of losses.</returns>
    public int GetOfferExtraMove() => Math.Max(0, LossesAfterMinimum) * inordinateExtraMoveConfig.moveAddedPerMoreAttempts;

    public void RecordLose() => prefs.Set(key, RecordedLosses + 1);
    public void ResetRecord() => prefs.Set(key, 0);
}
