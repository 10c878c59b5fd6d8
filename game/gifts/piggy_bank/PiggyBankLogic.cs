using Wemble.Events;
using Wemble.Meta;
using static Wemble.Foundation.PiggyBankPrefs;

namespace Wemble.Gifts;

/// <summary>
/// The piggy bank: each won level adds coins to it, and the player can buy them. It can be bought when it holds at least <c>MidCoin</c>
/// coins. From then on a countdown of 48 hours runs, which each win restarts. At its end the piggy bank is emptied. A full piggy bank has
/// no countdown. The state is stored in <see cref="PiggyBankPrefs"/>.
/// </summary>
public sealed class PiggyBankLogic(Run run)
{
    const int FirstLevel = 21;

    /// <summary>How often the dialog of a full piggy bank opens by itself.</summary>
    static readonly TimeSpan timeBetweenFullGreetings = TimeSpan.FromHours(24);

    /// <summary>Called when something has changed that the dialog of the piggy bank shows.</summary>
    public event Action OnUpdate = () => { };

    /// <summary>True during a purchase. The countdown doesn't empty the piggy bank then.</summary>
    public bool IsBeingBought { get; set; }

    /// <summary>Whether the countdown runs.</summary>
    public bool IsCounting => IsTimerActive && !IsFull;
    public TimeSpan TimeLeft => FinishTime - Now;

    DateTimeOffset Now => run.Clock.Utc;

    /// <summary>The current size of the piggy bank. Each purchase leads to the next size, until the last one is reached.</summary>
    public static PiggyBankConfigModel SelectPiggyStepModel()
    {
        var steps = PiggyBankConfig.Current.CurrentSteps();
        if (steps.Length == 0) return PiggyBankConfig.Current.Default;
        return steps[Math.Min(BuyCount, steps.Length - 1)];
    }

    /// <summary>Brings the state up to date: starts a new piggy bank if one is due, and ends the countdown if its time is over.</summary>
    public void CheckAndStartState()
    {
        int level = MainContainer.MetaInventory.LastLevel;
        if (level < FirstLevel || IsBeingBought) return;
        if (IsActive)
        {
            var step = SelectPiggyStepModel();
            ResumeCountdownAfterWrongClock();
            UseLoweredCoinLimits(step);
            EndCountdownIfTimeIsOver();
        }
        else
        {
            // After a purchase, the next piggy bank comes when the player has won another level.
            bool isDue = !HasLastLevelBuy() || level > LastLevelBuy;
            if (isDue) Active();  // starts a new, empty piggy bank
        }
        OnUpdate();  // the dialog shows the new state
    }

    /// <summary>If the countdown has ended too soon because the computer's clock was wrong, it goes on.</summary>
    void ResumeCountdownAfterWrongClock()
    {
        if (IsFull) return;  // a full piggy bank has no countdown
        Period.TryReopen();
    }

    /// <summary>
    /// If the server has lowered the limits, the coins may already be enough to start the countdown, or to fill the piggy bank.
    /// </summary>
    void UseLoweredCoinLimits(PiggyBankConfigModel step)
    {
        if (!IsFull && CoinCount > step.MidCoin && !IsTimerActive) StartTimer();
        if (CoinCount >= step.FullCoin) SetIsFull();
    }

    /// <summary>Empties the piggy bank if the player hasn't bought it before the end of the countdown.</summary>
    void EndCountdownIfTimeIsOver()
    {
        bool isTimeOver = IsCounting && FinishTime <= Now;
        if (!isTimeOver) return;
        Period.End();  // keeps a copy of the coins, in case the clock is wrong
        ResetPiggyBank();
    }

    /// <summary>Starts a new, empty piggy bank.</summary>
    internal void Active()
    {
        IsActive = true;
        CoinCount = 0;
        IsTimerActive = false;
        WinEvents.StoreRunningEvents();
    }

    /// <summary>Starts the time in which the player can buy the piggy bank.</summary>
    void StartTimer()
    {
        var now = Now;
        IsTimerActive = true;
        StartTime = now;
        FinishTime = now + Countdown;
        Period.Begin(StartTime, FinishTime);
        GiftReports.PiggyBankCanBeBought();
    }

    void SetIsFull()
    {
        IsTimerActive = false;
        FinishTime = Now;
        IsFull = true;
    }

    /// <summary>Empties the piggy bank.</summary>
    public void ResetPiggyBank()
    {
        CoinCount = 0;
        IsTimerActive = false;
        IsFull = false;
        FinishTime = Now;
        IsUserSeeNew = false;
        DeleteUserSeeLastTime();  // the dialog for the next full piggy bank opens without a delay
        MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.PiggyBankFull));
        GiftReports.PiggyBankReset();
        OnUpdate();
    }

    /// <summary>Called when a level is won. Adds the coins for one win.</summary>
    /// <returns>The number of coins before the win. Null if no coins were added, because there is no piggy bank or it is full.</returns>
    public int? AddWin()
    {
        var step = SelectPiggyStepModel();
        int coinsBefore = CoinCount;
        if (!IsActive || coinsBefore >= step.FullCoin) return null;
        SetCoin(coinsBefore + step.CoinsPerWin);
        return coinsBefore;
    }

    /// <summary>Sets the number of coins. Starts the countdown again if there are enough coins to buy the piggy bank.</summary>
    public void SetCoin(int amount)
    {
        var step = SelectPiggyStepModel();
        CoinCount = Math.Min(amount, step.FullCoin);
        if (CoinCount >= step.FullCoin) SetIsFull();
        if (!IsFull && CoinCount >= step.MidCoin) StartTimer();
        OnUpdate();
    }

    /// <summary>Called when the player has paid for the piggy bank. It then disappears until the next level is won.</summary>
    public void SetNewBuyForPiggyBank()
    {
        IsActive = false;
        LastLevelBuy = MainContainer.MetaInventory.LastLevel;
        LastBuyTime = Now;
        BuyCount++;
        Period.Forget();  // deletes the countdown of the bought piggy bank
        MetaPopupWrapper.RemoveRequestedPopup(nameof(PopupName.PiggyBankNew));
        ResetPiggyBank();
    }

    /// <summary>Called when the map opens. Requests a greeting if the piggy bank is new, or if it is full.</summary>
    public void CheckForShowPopup()
    {
        if (!IsActive) return;
        bool isFull = CoinCount >= SelectPiggyStepModel().FullCoin;
        if (isFull)
        {
            MetaPopupWrapper.RequestToShowPopup(PopupName.PiggyBankFull, timeBetweenFullGreetings, FullGreetedKey);
            return;
        }
        if (!IsUserSeeNew) MetaPopupWrapper.RequestToShowPopup(PopupName.PiggyBankNew);
        IsUserSeeNew = true;
    }
}
