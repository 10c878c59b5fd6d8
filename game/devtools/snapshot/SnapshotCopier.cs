using System.Text.RegularExpressions;

namespace Wemble.DevTools;

/// <summary>
/// Copies stored values between the game's save and a snapshot. <see cref="GameAnalyzer"/> copies them into the snapshot, and
/// <see cref="GameDataLoader"/> copies them back.
/// </summary>
abstract class SnapshotCopier
{
    public const string HasPaid = "shop_first_purchase_coin", UserValue = "UserValueKey2", PaidAmount = "SpecialOfferPurchasedAmountKey";
    public const string LastPurchaseTime = "LastPurchaseTimeKey", InstallDate = "InstallDate";
    public const string EmptyPocketsFlag = "EmptyPocketsFlagKey", EmptyPocketsTime = "EmptyPocketsTimeKey";

    /// <summary>Copies each stored value to its field of the snapshot, or back.</summary>
    protected void CopyStoredValues(GameDataBucket snapshot)
    {
        CopyAll(snapshot.mapItemIndex, "MapItem_.+_index");
        CopyAll(snapshot.mapItemClaimed, @"MapItem_.+_IsClaimed_\d+");
        CopyAll(snapshot.characterPositions, "Char_Pos_.+");
        CopyAll(snapshot.characterRotations, "Char_Rotation_.+");
        CopyAll(snapshot.characterAnimations, "Char_Aniamtion_Name_.+");  // SAVE: players' saves have this misspelt key
        CopyAll(snapshot.characterActive, "Char_Active_.+");
        CopyOne(ref snapshot.hasUnfinishedTask, "Has_Unfinished_Task");
        CopyOne(ref snapshot.unfinishedTaskId, "Unfinished_Task_Id");
        CopyOne(ref snapshot.lastStepDone, "Last_Step_Done");
        CopyAll(snapshot.tutorialStates, "Tutorial_Meta_.+");
        CopyAll(snapshot.isTaskFinishedData, @"TaskFinished_\d+");
        CopyAll(snapshot.isTaskDoneData, @"TaskDone_\d+");
        CopyAll(snapshot.twoStepTaskProgressData, @"TwoStepTaskProgress_\d+");
        CopyAll(snapshot.currentTasksData, @"CurrentTask_\d+");
        CopyAll(snapshot.taskDayProgress, @"Task_Day_\d+_Progress");
        CopyAll(snapshot.taskDayReward, @"Task_Day_\d+_Reward_\d+");
        CopyAll(snapshot.taskDayDoneCount, @"Task_Day_\d+_DoneCount");
        CopyOne(ref snapshot.cinematicState, "CinematicFinishedKey");
        CopyAll(snapshot.progressiveOffersStages, "Progressive_Offer_Stage_.*");

        // These have a default value, for players who have none in their save.
        CopyOne(ref snapshot.endlessVersion, "Endless_Treasure_Version_Key", 0);
        CopyOne(ref snapshot.endlessIsActive, "Endless_Treasure_Is_Active", true);
        CopyOne(ref snapshot.endlessCurrentTreasureIndex, "Endless_Treasure_Current_Treasure_Index_Key", 0);
        CopyOne(ref snapshot.endlessLastTimeSeenPopup, "Endless_Treasure_Last_Time_Seen_Popup", "");
        CopyOne(ref snapshot.endlessStartPeriodTime, "Endless_Treasure_Start_Period_Time", "");
        CopyOne(ref snapshot.endlessEndPeriodTime, "Endless_Treasure_End_Period_Time", "");
        CopyOne(ref snapshot.endlessConvertedForPeriod, "Endless_Treasure_Converted_For_Period", snapshot.isUserConverted);
        CopyOne(ref snapshot.endlessIsFirstTimeSeen, "Endless_Treasure_First_Time_Seen", true);
        CopyOne(ref snapshot.progressiveStarterStartTime, "progressive_starting_offer_start_Time", "");
        CopyOne(ref snapshot.progressiveStarterEndTime, "progressive_starting_offer_end_Time", "");
    }

    /// <summary>Copies all values whose whole key matches the pattern.</summary>
    protected abstract void CopyAll<T>(List<GameData<string, T>> entries, string keyPattern);

    /// <summary>Copies one value. If it isn't stored, the snapshot has no entry for it.</summary>
    protected abstract void CopyOne<T>(ref GameData<string, T>? entry, string key);

    /// <summary>Copies one value. If it isn't stored, the snapshot has the default instead.</summary>
    protected abstract void CopyOne<T>(ref GameData<string, T>? entry, string key, T defaultValue);

    protected static bool Fits(string? key, string keyPattern) => key != null && Regex.IsMatch(key, $"^{keyPattern}$");
}
