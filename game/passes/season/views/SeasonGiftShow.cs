using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>
/// Shows the player what a claimed gift contains, one dialog or scene after the other. Scenes need the map, so they close the pass's
/// screen. It opens again after the last one.
/// </summary>
static class SeasonGiftShow
{
    const string StillSuffix = "-still";

    static SaesonPassSpriteContainer Look => MainContainer.SeasonPassContainer.Look;
    static PopupManager Popups => MainContainer.PopupManager;

    /// <param name="cell">The cell of the gift on the track.</param>
    public static void ClaimAndShow(BasePopup screen, SeasonPassStepInfo step, bool isVip, Component cell)
    {
        var reward = step.Reward(isVip);
        int maxHeartsBefore = MainContainer.MaxHeartLogic.EvaluateMaxHeart();
        var debt = SeasonGifts.Claim(step, isVip);
        int addedHearts = MainContainer.MaxHeartLogic.EvaluateMaxHeart() - maxHeartsBefore;

        // Each entry shows one part of the gift, and calls its argument when the player has seen it.
        var parts = new Queue<Action<Action>>();
        bool hasGoods = !debt.IsEmpty;  // a portrait, for example, is given at once and leaves no debt
        if (hasGoods)
        {
            parts.Enqueue(onSeen =>
            {
                var chest = reward.HasChest ? PassCell.ChestOn(cell, Look.ChestSprites[reward.ChestIcon]) : null;
                Unpack(debt, onSeen, chest);
            });
        }
        if (reward.HasTaskItem && isVip) parts.Enqueue(onSeen => ShowGuest(step, onSeen));
        if (reward.HasTaskItem) parts.Enqueue(onSeen => BringGuestIntoGarden(screen, reward, onSeen));
        if (reward.Has5ExtraMove) parts.Enqueue(ShowMoveCard);
        if (reward.IncreaseHeart) parts.Enqueue(onSeen => MoreHearts.ShowSuccessPopup(FeaturesType.SeasonPass, addedHearts, onSeen));
        if (reward.ProfilePicture) parts.Enqueue(ShowPortrait);
        ShowNext(parts);
    }

    static void ShowNext(Queue<Action<Action>> parts)
    {
        if (parts.TryDequeue(out var showPart)) showPart(() => ShowNext(parts));
        else SeasonPassMainPopup.Open();
    }

    /// <param name="chest">The chest on the track that the dialog opens. Null: the dialog uses a gift box.</param>
    public static void Unpack(Debt debt, Action? onSeen, Sprite? chest = null)
    {
        var gift = GiftUnpackerPopup.Show(debt, from: chest);
        if (onSeen != null) gift.OnExit(onSeen);
    }

    /// <summary>Opens a dialog that shows the step's guest for the garden, for example a cat.</summary>
    static void ShowGuest(SeasonPassStepInfo step, Action onSeen)
    {
        string picture = Look.TasksSprites[step.VIPReward.IconIndex];
        bool isAnimated = step.VIPReward.rewardType == SeasonpassVipRewardType.CatGirl;  // all cats have this type; only cats are animated
        Popups.ShowDialog<RewardControllerPopup>(RewardControllerPopup.Path).ConfigPopup(new()
        {
            Title = ServerWords.TranslateIfTerm(step.stepTitle),
            Picture = picture,
            // The picture "NAME-still" shows the animated figure "NAME" at rest.
            Figure = isAnimated ? picture.Replace(StillSuffix, "", StringComparison.Ordinal) : "",
            StartingAnimation = "animation",
            EventType = AnalyticsEventType.SeasonPass,
            PostRewardCallback = onSeen,
        });
    }

    /// <summary>Closes the pass's screen, and plays the scene in which the guest comes into the garden.</summary>
    static void BringGuestIntoGarden(BasePopup screen, SeasonPassReward reward, Action onFinished)
    {
        Popups.RemoveDialog(screen);
        MetaContainer.MetaGameController!.RunScenarioTask(reward.GetTaskItemModel(), onFinished: onFinished);
    }

    static void ShowMoveCard(Action onSeen)
    {
        string text = PersianUtil.ToLocalizeNumbers(LocalizationTerms.Fixed.SeasonPass.FiveMoves);
        SeasonPassRewardItemPopup.Show(() => PassCell.FiveMoves(300), text, onSeen);
    }

    static void ShowPortrait(Action onSeen) =>
        SeasonPassRewardItemPopup.Show(() => Icon(Look.ProfilePic, 280), LocalizationTerms.Fixed.SeasonPass.NewAvatar, onSeen);
}
