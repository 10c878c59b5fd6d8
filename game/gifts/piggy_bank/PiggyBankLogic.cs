using Wemble.Events;
using Wemble.Inventory;
using Wemble.Meta;
using static Wemble.Foundation.PiggyBankPrefs;

namespace Wemble.Gifts;

/// <summary>Every win drops coins into it. Past its mark it can be bought, and empties 48 hours after the last win; a full one waits.</summary>
public sealed class PiggyBankLogic(Run run)
{
    const int FirstLevel = 21;

    static readonly TimeSpan betweenFullGreetings = TimeSpan.FromHours(24);

    public event Action OnUpdate = () => { };

    /// <summary>While the player pays, the countdown takes nothing away.</summary>
    public bool IsBeingBought { get; set; }

    public bool IsCounting => IsTimerActive && !IsFull;
    public TimeSpan TimeLeft => FinishTime - Now;

    DateTimeOffset Now => run.Clock.Utc;

    public static PiggyBankConfigModel SelectPiggyStepModel() =>
        PiggyBankConfig.Current.StepsInForce() is [_, ..] steps ? steps[Math.Min(BuyCount, steps.Length - 1)] : PiggyBankConfig.Current.Default;

    public void CheckAndStartState()
    {
        int level = MainContainer.MetaInventory.LastLevel;
        if (level < FirstLevel || IsBeingBought) return;
        if (IsActive) CheckCountdown(SelectPiggyStepModel());
        else if (!HasLastLevelBuy() || level > LastLevelBuy) Active();
        OnUpdate();
    }

    void CheckCountdown(PiggyBankConfigModel step)
    {
        if (!IsFull) Period.TryReopen();
        if (!IsFull && CoinCount > step.MidCoin && !IsTimerActive) StartTimer();
        if (CoinCount >= step.FullCoin) SetIsFull();
        if (!IsCounting || FinishTime > Now) return;
        Period.End();
        ResetPiggyBank();
    }

    internal void Active()
    {
        (IsActive, CoinCount, IsTimerActive) = (true, 0, false);
        WinEvents.UpdateRunningEvents();
    }

    void StartTimer()
    {
        (IsTimerActive, StartTime, FinishTime) = (true, Now, Now + Countdown);
        Period.Begin(StartTime, FinishTime);
        GiftReports.BankReady();
    }

    void SetIsFull() => (IsTimerActive, FinishTime, IsFull) = (false, Now, true);

    public void ResetPiggyBank()
    {
        (CoinCount, IsTimerActive, IsFull, FinishTime, IsUserSeeNew) = (0, false, false, Now, false);
        DeleteUserSeeLastTime();
        MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.PiggyBankFull));
        GiftReports.BankReset();
        OnUpdate();
    }

    /// <summary>A level is won.</summary>
    /// <returns>What it held before; null: it takes no coins.</returns>
    public int? AddWin()
    {
        var step = SelectPiggyStepModel();
        int before = CoinCount;
        if (!IsActive || before >= step.FullCoin) return null;
        SetCoin(before + step.CoinsOfAWin);
        return before;
    }

    public void SetCoin(int amount)
    {
        var step = SelectPiggyStepModel();
        CoinCount = Math.Min(amount, step.FullCoin);
        if (CoinCount >= step.FullCoin) SetIsFull();
        if (!IsFull && CoinCount >= step.MidCoin) StartTimer();
        OnUpdate();
    }

    /// <summary>It is paid for: its coins are owed, and it rests until the next level is won.</summary>
    /// <param name="coins">What it held when the purchase began; the countdown may have emptied it since.</param>
    public void SetNewBuyForPiggyBank(Debt coins)
    {
        coins.Add(RewardType.Coin, CoinCount - coins.Left(RewardType.Coin));
        (IsActive, LastLevelBuy, LastBuyTime) = (false, MainContainer.MetaInventory.LastLevel, Now);
        BuyCount++;
        Period.Forget();
        MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.PiggyBankNew));
        ResetPiggyBank();
    }

    public void CheckForShowPopup()
    {
        if (!IsActive) return;
        if (CoinCount < SelectPiggyStepModel().FullCoin)
        {
            if (!IsUserSeeNew) MetaPopupWrapper.RequestToShowPopup(PopupName.PiggyBankNew);
            IsUserSeeNew = true;
        }
        else MetaPopupWrapper.RequestToShowPopup(PopupName.PiggyBankFull, betweenFullGreetings, FullGreetedKey);
    }
}
