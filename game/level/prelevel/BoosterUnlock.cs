using System.Collections.Immutable;

namespace Wemble.Level;

/// <summary>
/// The introduction of a booster or tool. It is shown before the level in which the player can use it for the first time, and gives three
/// of it. SAVE: don't change the names of the flags.
/// </summary>
/// <param name="Flag">The key under which it is saved that the introduction was shown.</param>
sealed record BoosterUnlock(int Level, RewardType Reward, string Flag, string Picture)
{
    /// <summary>How many of the booster or tool the player gets.</summary>
    public const int GiftCount = 3;

    public static readonly ImmutableArray<BoosterUnlock> All =
    [
        new(7, RewardType.Rocket, "Tutorial_Meta_Rocket_Popup", "rocket"),
        new(10, RewardType.Trowel, "Tutorial_Meta_Trowel_Popup", "tool-trowel"),
        new(13, RewardType.Rake, "Tutorial_Meta_Rake_Popup", "tool-rake"),
        new(15, RewardType.Bomb, "Tutorial_Meta_Bomb_Popup", "bomb"),
        new(17, RewardType.WaterPipe, "Tutorial_Meta_Waterpipe_Popup", "tool-pipe"),
        new(20, RewardType.Pinwheel, "Tutorial_Meta_Pinwheel_Popup", "pinwheel-neutral"),
    ];

    /// <returns>The introduction to show before this level. Null if there is none, or if the player has seen it.</returns>
    public static BoosterUnlock? DueAt(int level) => All.FirstOrDefault(unlock => unlock.Level == level && !unlock.IsShown);

    public bool IsTool => Reward is RewardType.Trowel or RewardType.Rake or RewardType.WaterPipe;

    public bool IsShown
    {
        get => Run.Current.Get<Prefs>().Int(Flag) == 1;
        set => Run.Current.Get<Prefs>().Set(Flag, value ? 1 : 0);
    }

    public string Title => IsTool ? LocalizationTerms.Core.Powerup.New : LocalizationTerms.General.Popup.LevelStart.Booster.NewBoooster;

    /// <summary>In the localization terms, trowel and rake are swapped, so each uses the terms of the other.</summary>
    public (string Name, string Description) Texts => Reward switch
    {
        RewardType.Rocket =>
            (LocalizationTerms.General.Utils.Rocket, LocalizationTerms.General.Popup.LevelStart.Booster.RocketTutorialTitle),
        RewardType.Bomb =>
            (LocalizationTerms.General.Utils.Bomb, LocalizationTerms.General.Popup.LevelStart.Booster.BombTutorialTitle),
        RewardType.Pinwheel =>
            (LocalizationTerms.General.Utils.Pinwheel, LocalizationTerms.General.Popup.LevelStart.Booster.PinwheelTutorialTitle),
        RewardType.Trowel => (LocalizationTerms.General.Utils.Rake, LocalizationTerms.Core.Powerup.RakeDesc),
        RewardType.Rake => (LocalizationTerms.General.Utils.Trowel, LocalizationTerms.Core.Powerup.TrowelDesc),
        _ => (LocalizationTerms.General.Utils.Waterpipe, LocalizationTerms.Core.Powerup.WaterpipeDesc),
    };
}
