namespace Wemble.Passes;

public enum ProgressiveOffersName { Van = 0 }

/// <summary>How far the player has come with the three packs, which are numbered from 0. SAVE: don't change the key names.</summary>
public static class ProgressiveOfferPrefData
{
    public const string StageKey = "Progressive_Offer_Stage_";

    /// <summary>The <see cref="CurrentStage"/> of a player who has taken all three packs.</summary>
    public const int AllPacksTaken = 2;

    /// <summary>The <see cref="CurrentStage"/> of a player who has also got the van.</summary>
    public const int Finished = 3;

    const string GroupKey = "Progressive_Offer_Group", TutorialKey = "Progressive_Offer_Tutorial", SceneKey = "ShownPreEventScenario";

    /// <summary>The number of the last pack that the player has taken, or <see cref="Finished"/>. -1 if they have taken none.</summary>
    public static int CurrentStage { get => Stored.Int(StageKey, -1); set => Stored.Set(StageKey, Math.Min(value, Finished)); }

    /// <summary>The player's price group, from 0 to 2. -1 if it isn't decided yet, or if the stored value is damaged.</summary>
    public static int UserGroup
    {
        get
        {
            int stored = Stored.Int(GroupKey, -1);
            return IsGroupOrNone(stored) ? stored : -1;
        }
        set
        {
            if (!IsGroupOrNone(value)) throw new ArgumentOutOfRangeException(nameof(value), value, "Irregular User Group");
            Stored.Set(GroupKey, value);
        }
    }

    /// <summary>Whether the dialog has explained the packs to the player.</summary>
    public static bool TutorialSeen { get => Stored.Bool(TutorialKey); set => Stored.Set(TutorialKey, value); }

    /// <summary>Whether the player has seen the scene that announces the van.</summary>
    public static bool IsShownPreEventScenario { get => Stored.Bool(SceneKey); set => Stored.Set(SceneKey, value); }

    static bool IsGroupOrNone(int value) => value is >= -1 and <= 2;

    public static void ResetUserGroup() => UserGroup = -1;
    public static int GetCurrentStageOf(ProgressiveOffersName name) => Stored.Int(KeyOf(name), -1);

    /// <summary>The van's key has no name at its end.</summary>
    internal static string KeyOf(ProgressiveOffersName name) => name == ProgressiveOffersName.Van ? StageKey : StageKey + name;
}
