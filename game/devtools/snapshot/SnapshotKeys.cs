using System.Text.RegularExpressions;

namespace Wemble.DevTools;

/// <summary>Which stored values belong in which field of a snapshot. It is gone through once to read them, and once to write them.</summary>
abstract class SnapshotKeys
{
    public const string Converted = "shop_first_purchase_coin", UserValue = "UserValueKey2", Amount = "SpecialOfferPurchasedAmountKey", LastPurchase = "LastPurchaseTimeKey",
        EmptyFlag = "EmptyPocketsFlagKey", EmptyTime = "EmptyPocketsTimeKey", InstallDate = "InstallDate";

    /// <summary>All whose keys fit.</summary>
    protected abstract void All<T>(List<GameData<string, T>> list, string pattern);

    /// <summary>In the snapshot only where it is stored.</summary>
    protected abstract void One<T>(ref GameData<string, T>? entry, string key);

    /// <summary>Always in the snapshot.</summary>
    protected abstract void One<T>(ref GameData<string, T>? entry, string key, T otherwise);

    protected static bool Fits(string? key, string pattern) => key != null && Regex.IsMatch(key, $"^{pattern}$");

    protected void GoThrough(GameDataBucket it)
    {
        All(it.mapItemIndex, "MapItem_.+_index");
        All(it.mapItemClaimed, @"MapItem_.+_IsClaimed_\d+");
        All(it.characterPositions, "Char_Pos_.+");
        All(it.characterRotations, "Char_Rotation_.+");
        All(it.characterAnimations, "Char_Aniamtion_Name_.+");
        All(it.characterActive, "Char_Active_.+");
        One(ref it.hasUnfinishedTask, "Has_Unfinished_Task");
        One(ref it.unfinishedTaskId, "Unfinished_Task_Id");
        One(ref it.lastStepDone, "Last_Step_Done");
        All(it.tutorialStates, "Tutorial_Meta_.+");
        All(it.isTaskFinishedData, @"TaskFinished_\d+");
        All(it.isTaskDoneData, @"TaskDone_\d+");
        All(it.twoStepTaskProgressData, @"TwoStepTaskProgress_\d+");
        All(it.currentTasksData, @"CurrentTask_\d+");
        All(it.taskDayProgress, @"Task_Day_\d+_Progress");
        All(it.taskDayReward, @"Task_Day_\d+_Reward_\d+");
        All(it.taskDayDoneCount, @"Task_Day_\d+_DoneCount");
        One(ref it.cinematicState, "CinematicFinishedKey");
        All(it.progressiveOffersStages, "Progressive_Offer_Stage_.*");
        One(ref it.endlessVersion, "Endless_Treasure_Version_Key", 0);
        One(ref it.endlessIsActive, "Endless_Treasure_Is_Active", true);
        One(ref it.endlessCurrentTreasureIndex, "Endless_Treasure_Current_Treasure_Index_Key", 0);
        One(ref it.endlessLastTimeSeenPopup, "Endless_Treasure_Last_Time_Seen_Popup", "");
        One(ref it.endlessStartPeriodTime, "Endless_Treasure_Start_Period_Time", "");
        One(ref it.endlessEndPeriodTime, "Endless_Treasure_End_Period_Time", "");
        One(ref it.endlessConvertedForPeriod, "Endless_Treasure_Converted_For_Period", it.isUserConverted);
        One(ref it.endlessIsFirstTimeSeen, "Endless_Treasure_First_Time_Seen", true);
        One(ref it.progressiveStarterStartTime, "progressive_starting_offer_start_Time", "");
        One(ref it.progressiveStarterEndTime, "progressive_starting_offer_end_Time", "");
    }
}
