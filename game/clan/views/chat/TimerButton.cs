using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Asks the team for lives; grey with a countdown while the player has to wait.</summary>
sealed class TimerButton(Button button, Component words, Component countdown) : Component
{
    bool isAsking;

    TimeSpan Left => ClanLifeRequestTimeLocalStorage.EndTime - Clock.Utc;

    /// <param name="asked">The server has answered, whatever it said.</param>
    public static Button Make(Action asked)
    {
        TimerButton timer = null!;
        var words = Row(12, Icon("heart", 60), Text(LocalizationTerms.Clan.Chat.AskForHearts));
        var countdown = Row(8, Icon("heart", 52), Countdown(() => TimeUtilities.Remaining(TimeUtil.AtLeastZero(timer.Left))), Icon("clock", 52));
        var button = ClanParts.SideButton(Layers(words, countdown), () => timer.Run.Watch(timer.Ask(asked), "asking for lives"), ButtonLook.Gold).Named("ask for hearts");
        timer = button.Object.Add(new TimerButton(button, words, countdown));
        return button;
    }

    protected override void Started() => Show();
    protected override void Frame() => Show();

    void Show()
    {
        bool waits = Left > TimeSpan.Zero;
        (words.Object.Active, countdown.Object.Active) = (!waits, waits);
        // Grey by its look alone: a button that can't be used dims its words, and the time is to be read.
        var look = waits || isAsking ? ButtonLook.Resting : ButtonLook.Gold;
        if (button.Look != look) button.Look = look;
    }

    /// <summary>The wait is stored also when the button has gone meanwhile.</summary>
    async Task Ask(Action asked)
    {
        if (Left > TimeSpan.Zero) ClanAnimatedErrorText.Show(LocalizationTerms.Clan.Refusal.TooSoon, this, holdSeconds: 1);
        if (isAsking || Left > TimeSpan.Zero) return;
        isAsking = true;
        var failure = await ClanController.Current.Donations.AskForDonation();
        if (failure == null) ClanLifeRequestTimeLocalStorage.StartWait(ClanConfig.Hearts.WaiteTimeForNextHeartRequest);
        else
        {
            ClanErrorUtilities.ShowAnimatedError(failure, this);
            // For the server's wait: it may have taken this request, or an earlier one.
            await ClanController.Current.Users.RefreshMe();
        }
        isAsking = false;
        if (!IsGone) asked();
    }
}
