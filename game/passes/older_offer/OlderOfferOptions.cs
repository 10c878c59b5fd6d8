using System.ComponentModel;

namespace Wemble.Passes;

sealed class OlderOfferOptions
{
    const string Title = "Three packs";

    [Category(Title)] public int Group { get => ProgressiveOfferPrefData.UserGroup; set => ProgressiveOfferPrefData.UserGroup = Math.Clamp(value, -1, 2); }
    [Category(Title)] public int Stage { get => ProgressiveOfferPrefData.CurrentStage; set => ProgressiveOfferPrefData.CurrentStage = Math.Max(-1, value); }

    /// <summary>From the next visit of the map until the game ends.</summary>
    [Category(Title)] public bool OwnWindow { get => ProgressiveOfferServerConfig.Get().isActive; set => ProgressiveOfferServerConfig.Get().isActive = value; }

    [Category(Title)] public void ResetGroup() => ProgressiveOfferPrefData.ResetUserGroup();
}
