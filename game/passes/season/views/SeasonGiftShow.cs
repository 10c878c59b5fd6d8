using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>Presents a claimed gift, part after part. Those that need the map close the pass, which comes back after the last.</summary>
static class SeasonGiftShow
{
    const string Still = "-still";

    static SaesonPassSpriteContainer Look => MainContainer.SeasonPassContainer.Look;
    static PopupManager Popups => MainContainer.PopupManager;

    /// <param name="cell">On which it lay.</param>
    public static void ClaimAndShow(BasePopup screen, SeasonPassStepInfo step, bool isVip, Component cell)
    {
        var reward = step.Reward(isVip);
        int maxBefore = MainContainer.MaxHeartLogic.EvaluateMaxHeart();
        var debt = SeasonGifts.Claim(step, isVip);
        int moreHearts = MainContainer.MaxHeartLogic.EvaluateMaxHeart() - maxBefore;

        var parts = new Queue<Action<Action>>();
        if (!debt.IsPaid) parts.Enqueue(then => Unpack(debt, then, reward.HasChest ? PassCell.ChestOn(cell, Look.ChestSprites[reward.ChestIcon]) : null));
        if (reward.HasTaskItem && isVip) parts.Enqueue(then => Present(step, then));
        if (reward.HasTaskItem) parts.Enqueue(then => PutIntoGarden(screen, reward, then));
        if (reward.Has5ExtraMove) parts.Enqueue(then => SeasonPassRewardItemPopup.Show(() => PassCell.FiveMoves(300), Say(LocalizationTerms.Fixed.SeasonPass.FiveMoves), then));
        if (reward.IncreaseHeart) parts.Enqueue(then => MoreHearts.ShowSuccessPopup(FeaturesType.SeasonPass, moreHearts, then));
        if (reward.ProfilePicture) parts.Enqueue(then => SeasonPassRewardItemPopup.Show(() => Icon(Look.ProfilePic, 280), LocalizationTerms.Fixed.SeasonPass.NewAvatar, then));
        ShowNext(parts);
    }

    static void ShowNext(Queue<Action<Action>> parts)
    {
        if (parts.TryDequeue(out var part)) part(() => ShowNext(parts));
        else SeasonPassMainPopup.Open();
    }

    static string Say(string words) => PersianUtil.ToLocalizeNumbers(words);

    public static void Unpack(Debt debt, Action? then, Sprite? chest = null)
    {
        var gift = GiftUnpackerPopup.Show(debt, from: chest);
        if (then != null) gift.OnExit(then);
    }

    static void Present(SeasonPassStepInfo step, Action then)
    {
        string picture = Look.TasksSprites[step.VIPReward.IconIndex];
        Popups.ShowDialog<RewardControllerPopup>(RewardControllerPopup.Path).ConfigPopup(new()
        {
            Title = ServerWords.TermOrWords(step.stepTitle),
            Picture = picture,
            // Its picture is the puppet at rest.
            Figure = step.VIPReward.rewardType == SeasonpassVipRewardType.CatGirl ? picture.Replace(Still, "", StringComparison.Ordinal) : "",
            StartingAnimation = "animation",
            EventType = AnalyticsEventType.SeasonPass,
            PostRewardCallback = then,
        });
    }

    static void PutIntoGarden(BasePopup screen, SeasonPassReward reward, Action then)
    {
        Popups.RemoveDialog(screen);
        MetaContainer.MetaGameController!.RunScenarioTask(reward.GetTaskItemModel(), onFinished: then);
    }
}
