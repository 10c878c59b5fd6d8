using Wemble.Map;

namespace Wemble.DevTools;

/// <summary>
/// A snapshot: a copy of the player's progress. Each <see cref="GameData{TKey,TValue}"/> is an entry: a stored value with its key. SAVE:
/// don't rename the fields.
/// </summary>
public sealed class GameDataBucket
{
    public sealed class GameSaveMetaData;

    public GameSaveMetaData? metaData;  // never filled
    public int userLevel, userStars, userHearts, userCoins, userBombs, userRockets, userDiscos, userRakes, userTrowels, userWaterPipes;
    public float heartInfinityTime;
    public bool heartInfinityActive;
    public DateTimeOffset heartInfinityStartTime;
    public int currentDay;
    public List<GameData<string, int>> mapItemIndex = [], mapItemClaimed = [];
    public List<GameData<string, string>> characterPositions = [], characterRotations = [], characterAnimations = [];
    public List<GameData<string, bool>> characterActive = [];
    public string? installDate;
    public GameData<string, bool>? hasUnfinishedTask;
    public GameData<string, int>? unfinishedTaskId, lastStepDone;
    public List<GameData<string, int>> tutorialStates = [];
    public bool isUserConverted;
    public int userValue, amountUserBought;
    public string? lastPurchaseTime;
    public bool emptyPocketFlag;
    public string? emptyPocketsTime;
    public bool HasTaskManagerNotif;
    public List<GameData<string, int>> isTaskFinishedData = [], isTaskDoneData = [], twoStepTaskProgressData = [], currentTasksData = [];
    public List<GameData<string, float>> taskDayProgress = [];
    public List<GameData<string, int>> taskDayReward = [], taskDayDoneCount = [];
    public string? lastTaskId;
    public GameData<string, int>? cinematicState;
    public List<GameData<string, int>> progressiveOffersStages = [];
    public GameData<string, int>? endlessVersion;
    public GameData<string, bool>? endlessIsActive;
    public GameData<string, int>? endlessCurrentTreasureIndex;
    public GameData<string, string>? endlessLastTimeSeenPopup, endlessStartPeriodTime, endlessEndPeriodTime;
    public GameData<string, bool>? endlessConvertedForPeriod, endlessIsFirstTimeSeen;
    public GameData<string, string>? progressiveStarterStartTime, progressiveStarterEndTime;

    /// <summary>
    /// The town, in the format of the cloud save. Older snapshots don't have it. The town is then rebuilt from the finished tasks.
    /// </summary>
    public MetaItemDataMarshal? town;
}
