using System.Collections.Immutable;

namespace Wemble.Level;

/// <summary>A booster or tool that is introduced before the level that opens it, with a gift of three. SAVE: the names of the flags.</summary>
sealed record BoosterUnlock(int Level, RewardType Reward, string Flag, string Picture)
{
    public const int Gift = 3;

    public static readonly ImmutableArray<BoosterUnlock> All =
    [
        new(7, RewardType.Rocket, "Tutorial_Meta_Rocket_Popup", "rocket"),
        new(10, RewardType.Trowel, "Tutorial_Meta_Trowel_Popup", "tool-trowel"),
        new(13, RewardType.Rake, "Tutorial_Meta_Rake_Popup", "tool-rake"),
        new(15, RewardType.Bomb, "Tutorial_Meta_Bomb_Popup", "bomb"),
        new(17, RewardType.WaterPipe, "Tutorial_Meta_Waterpipe_Popup", "tool-pipe"),
        new(20, RewardType.Pinwheel, "Tutorial_Meta_Pinwheel_Popup", "pinwheel-neutral"),
    ];

    public static BoosterUnlock? DueAt(int level) => All.FirstOrDefault(unlock => unlock.Level == level && !unlock.IsShown);

    /// <summary>What it does.</summary>
    public static string WordsOf(RewardType reward) => All.First(unlock => unlock.Reward == reward).Texts.Words;

    public bool IsTool => Reward is RewardType.Trowel or RewardType.Rake or RewardType.WaterPipe;

    public bool IsShown
    {
        get => Run.Current.Get<Prefs>().Int(Flag) == 1;
        set => Run.Current.Get<Prefs>().Set(Flag, value ? 1 : 0);
    }

    public string Title => IsTool ? LocalizationTerms.Core.Powerup.New : LocalizationTerms.General.Popup.LevelStart.Booster.NewBoooster;

    /// <summary>The terms of trowel and rake are crossed.</summary>
    public (string Name, string Words) Texts => Reward switch
    {
        RewardType.Rocket => (LocalizationTerms.General.Utils.Rocket, LocalizationTerms.General.Popup.LevelStart.Booster.RocketTutorialTitle),
        RewardType.Bomb => (LocalizationTerms.General.Utils.Bomb, LocalizationTerms.General.Popup.LevelStart.Booster.BombTutorialTitle),
        RewardType.Pinwheel => (LocalizationTerms.General.Utils.Pinwheel, LocalizationTerms.General.Popup.LevelStart.Booster.PinwheelTutorialTitle),
        RewardType.Trowel => (LocalizationTerms.General.Utils.Rake, LocalizationTerms.Core.Powerup.RakeDesc),
        RewardType.Rake => (LocalizationTerms.General.Utils.Trowel, LocalizationTerms.Core.Powerup.TrowelDesc),
        _ => (LocalizationTerms.General.Utils.Waterpipe, LocalizationTerms.Core.Powerup.WaterpipeDesc),
    };
}
