using System.Text.Json.Serialization;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>How a guest for the garden is presented: as a picture, or as an animated cat.</summary>
public enum SeasonpassVipRewardType { None = 0, CatGirl = 1 }

/// <summary>The gift on one track at one step. SAVE: don't rename, because the server uses these names.</summary>
public sealed class SeasonPassReward
{
    public bool hasSingleReward;
    public List<RewardItem> RewardItems = [];

    public bool HasChest;

    /// <summary>The index of the chest's picture in <see cref="SaesonPassSpriteContainer.ChestSprites"/>.</summary>
    public int ChestIcon;
    public List<RewardItem> ChestReward = [];

    public bool IncreaseHeart, Has5ExtraMove;

    public bool ProfilePicture;
    public string ProfilePictureKey = "";

    /// <summary>Whether the gift is a guest for the garden. The scene at <see cref="TaskItemPath"/> puts it there.</summary>
    public bool HasTaskItem;
    public string TaskItemPath = "";

    /// <summary>The index of the guest's picture in <see cref="SaesonPassSpriteContainer.TasksSprites"/>.</summary>
    public int IconIndex;
    public SeasonpassVipRewardType rewardType;

    public bool ShouldShowInTutorial, HasPreview;
    public string PreviewNoticeText = "", PreviewMapText = "", previewTaskModelPath = "";

    /// <summary>Whether the gift is shown as a single reward. The server can force this for a gift with several rewards.</summary>
    [JsonIgnore] public bool IsSingle => hasSingleReward ? RewardItems.Count > 0 : RewardItems.Count == 1;

    /// <summary>The rewards of this gift that go into the stock.</summary>
    [JsonIgnore] public IReadOnlyList<RewardItem> Goods => [.. IsSingle ? RewardItems : [], .. HasChest ? ChestReward : []];

    public TaskModel GetTaskItemModel() => SeasonPassConfig.Load<TaskModel>(TaskItemPath)!;
    public TaskModel GetPreviewTaskModel() => SeasonPassConfig.Load<TaskModel>(previewTaskModelPath)!;

    /// <summary>Whether the pictures, scenes and portraits that this gift names exist.</summary>
    internal bool IsValid(SaesonPassSpriteContainer look)
    {
        if (HasChest && look.ChestSprites.ElementAtOrDefault(ChestIcon) == null) return false;
        if (HasTaskItem && !SeasonPassConfig.IsScene(TaskItemPath)) return false;
        if (HasTaskItem && look.TasksSprites.ElementAtOrDefault(IconIndex) == null) return false;
        if (HasPreview && !SeasonPassConfig.IsScene(previewTaskModelPath)) return false;
        return !ProfilePicture || IsPortraitKey(ProfilePictureKey);
    }

    /// <summary>The key is later used as the key of a stored value. A server must not be able to overwrite other values with it.</summary>
    static bool IsPortraitKey(string key) =>
        TournamentAvaterConfig.Current.avatars.Exists(avatar => avatar.IsEventAvatar && avatar.eventKey == key);
}
