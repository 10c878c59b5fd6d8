using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>How a prize for the garden is presented: as its picture, or as the living cat.</summary>
public enum SeasonpassVipRewardType { None = 0, CatGirl = 1 }

/// <summary>The gift of one track at one step. SAVE: the names are the server's.</summary>
public sealed class SeasonPassReward
{
    public bool hasSingleReward;
    public List<RewardItem> RewardItems = [];

    public bool HasChest;
    public int ChestIcon;
    public List<RewardItem> ChestReward = [];

    public bool IncreaseHeart, Has5ExtraMove;

    public bool ProfilePicture;
    public string ProfilePictureKey = "";

    /// <summary>A prize that a scene puts into the garden.</summary>
    public bool HasTaskItem;
    public string TaskItemPath = "";
    public int IconIndex;
    public SeasonpassVipRewardType rewardType;

    public bool ShouldShowInTutorial, HasPreview;
    public string PreviewNoticeText = "", PreviewMapText = "", previewTaskModelPath = "";

    [JsonIgnore] public bool IsSingle => hasSingleReward ? RewardItems.Count > 0 : RewardItems.Count == 1;

    /// <summary>All of it that goes into the stock.</summary>
    [JsonIgnore] public IReadOnlyList<RewardItem> Goods => [.. IsSingle ? RewardItems : [], .. HasChest ? ChestReward : []];

    public TaskModel GetTaskItemModel() => SeasonPassConfig.Load<TaskModel>(TaskItemPath)!;
    public TaskModel GetPreviewTaskModel() => SeasonPassConfig.Load<TaskModel>(previewTaskModelPath)!;

    /// <summary>The portrait's key becomes a key of the save, so only those of the portraits will do.</summary>
    internal bool IsSound(SaesonPassSpriteContainer look) =>
        (!HasChest || look.ChestSprites.ElementAtOrDefault(ChestIcon) != null)
        && (!HasTaskItem || SeasonPassConfig.IsScene(TaskItemPath) && look.TasksSprites.ElementAtOrDefault(IconIndex) != null)
        && (!HasPreview || SeasonPassConfig.IsScene(previewTaskModelPath))
        && (!ProfilePicture || TournamentAvaterConfig.Current.avatars.Exists(avatar => avatar.IsEventAvatar && avatar.eventKey == ProfilePictureKey));
}
