namespace Wemble.Passes;

public enum ProgressiveOffersName { Van = 0 }

/// <summary>How far the player has come with the three packs. SAVE: the key names.</summary>
public static class ProgressiveOfferPrefData
{
    public const string StageKey = "Progressive_Offer_Stage_";

    /// <summary>All packs are taken, and the van is given.</summary>
    public const int LastPack = 2, Finished = 3;

    const string GroupKey = "Progressive_Offer_Group", TutorialKey = "Progressive_Offer_Tutorial", SceneKey = "ShownPreEventScenario";

    /// <summary>0 to 2; -1: not decided yet.</summary>
    public static int UserGroup
    {
        get => Stored.Int(GroupKey, -1) is var group && IsGroup(group) ? group : -1;
        set => Stored.Set(GroupKey, IsGroup(value) ? value : throw new ArgumentOutOfRangeException(nameof(value), value, "Irregular User Group"));
    }

    /// <summary>The last pack that was taken; -1: none.</summary>
    public static int CurrentStage { get => Stored.Int(StageKey, -1); set => Stored.Set(StageKey, Math.Min(value, Finished)); }

    public static bool TutorialSeen { get => Stored.Bool(TutorialKey); set => Stored.Set(TutorialKey, value); }
    public static bool IsShownPreEventScenario { get => Stored.Bool(SceneKey); set => Stored.Set(SceneKey, value); }

    static bool IsGroup(int value) => value is >= -1 and <= 2;

    public static void ResetUserGroup() => UserGroup = -1;
    public static int GetCurrentStageOf(ProgressiveOffersName name) => Stored.Int(KeyOf(name), -1);
    internal static string KeyOf(ProgressiveOffersName name) => name == 0 ? StageKey : StageKey + name;
}
