namespace Wemble.Foundation;

/// <summary>
/// Reports what the player gains (source) and spends (sink). The item type says on which screen that happened, and the item parts say it
/// more precisely. <see cref="Currencies"/> has the names of the currencies.
/// </summary>
public static class AnalyticsSourceSink
{
    public const string ItemTypeShop = "Shop", ItemTypeOtherShops = "OtherShops", ItemTypeLifePopup = "LifePopup",
        ItemTypeEndOfDay = "EndOfDay", ItemTypeMainMenu = "MainMenu", ItemTypeWin = "Win", ItemTypeLose = "Lose",
        ItemTypeLevelInfo = "LevelInfo", ItemTypeMidLevel = "MidLevel", ItemTypeMisc = "Misc", ItemTypeLobby = "Lobby",
        ItemTypeSpinner = "Spinner", ItemTypeVideoReward = "VideoReward", ItemTypeSunflower = "Sunflower",
        ItemTypeBeginnersLuck = "BeginnersLuck";

    public const string ItemPartDefault = "Default", ItemPartFirstSession = "FirstSession", ItemPartMainMenu = "MainMenu",
        ItemPartLifePopup = "LifePopup", ItemPartMidLevel = "MidLevel", ItemPartEndGame = "EndGame", ItemPartLevelInfo = "LevelInfo",
        ItemPartLevelInfoRetry = "LevelInfoRetry", ItemPartCore = "Core", ItemPartSpecialOffer = "SpecialOffer",
        ItemPartOneTimeOffer = "OneTimeOffer", ItemPartProgressiveOffer = "ProgressiveOffer", ItemPartTournament = "Tournament",
        ItemPartRocketTournament = "RocketTournament", ItemPartPiggyBank = "PiggyBank", ItemPartSkipScenario = "SkipScenario",
        ItemPartAds = "Ads", ItemPartWelcomeBack = "WelcomeBack", ItemPartBeginnersLuck = "BeginnersLuck",
        ItemPartEndlessTreasure = "EndlessTreasure", ItemPartSunflower = "Sunflower", ItemPartRetry = "Retry",
        ItemPartNotRetry = "NotRetry", ItemPartDynamic = "Dynamic", ItemPartEvent = "Event", ItemPartLevelWin = "LevelWin",
        ItemPartTaskPoup = "TaskPoup", ItemPartInstagram = "Instagram";

    public static void Source(string currency, int amount, string itemType, string? part1, string? part2 = null, string? part3 = null) =>
        Report(isSource: true, currency, amount, itemType, GetItemId(part1, part2, part3));

    public static void Sink(string currency, int amount, string itemType, string? part1, string? part2 = null, string? part3 = null) =>
        Report(isSource: false, currency, amount, itemType, GetItemId(part1, part2, part3));

    /// <summary>
    /// Reports goods that the player has bought with money. The screen is taken from <see cref="AnalyticsSourceSinkPref"/>.
    /// </summary>
    public static void SourcePurchase(string currency, float amount, string packageId) =>
        Source(currency, (int)amount, AnalyticsSourceSinkPref.ItemType, AnalyticsSourceSinkPref.ItemPart1,
            AnalyticsSourceSinkPref.ItemPart2, packageId);

    /// <summary>Reports a reward. The screen is taken from <see cref="AnalyticsSourceSinkPref"/>.</summary>
    public static void SourceReward(string currency, int amount) =>
        Source(currency, amount, AnalyticsSourceSinkPref.ItemType, AnalyticsSourceSinkPref.ItemPart1);

    /// <summary>Joins the parts that aren't null with underscores. Returns an empty text if the first part is null.</summary>
    public static string GetItemId(string? part1, string? part2, string? part3) =>
        part1 == null ? "" : string.Join('_', new[] { part1, part2, part3 }.Where(part => part != null));

    static void Report(bool isSource, string currency, int amount, string itemType, string itemId) =>
        Run.Current.Get<ResourceJournal>().Add(new(isSource, currency, amount, itemType, itemId));
}
