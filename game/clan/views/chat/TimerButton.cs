using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A button to ask the team for hearts. While the player has to wait, it is grey and shows the time that is left.</summary>
sealed class TimerButton(Button button, Component label, Component countdown) : Component
{
    bool isRequestRunning;

    TimeSpan TimeLeft => ClanLifeRequestTimeLocalStorage.EndTime - Clock.Utc;
    string TimeLeftText => TimeUtilities.FormatTimeLeft(TimeUtil.AtLeastZero(TimeLeft));

    /// <param name="requestEnded">Called when the request has ended, also if it has failed.</param>
    public static Button Make(Action requestEnded)
    {
        TimerButton timer = null!;  // set below, because it needs the finished button
        var label = Row(12, Icon("heart", 60), Text(LocalizationTerms.Clan.Chat.AskForHearts));
        var countdown = Row(8, Icon("heart", 52), Countdown(() => timer.TimeLeftText), Icon("clock", 52));
        void AskForHearts() => timer.Run.Watch(timer.Ask(requestEnded), "asking for lives");
        var button = ClanParts.SideButton(Layers(label, countdown), AskForHearts, ButtonLook.Gold).Named("ask for hearts");
        timer = button.Object.Add(new TimerButton(button, label, countdown));
        return button;
    }

    protected override void Started() => Show();
    protected override void Frame() => Show();

    void Show()
    {
        bool mustWait = TimeLeft > TimeSpan.Zero;
        label.Object.Active = !mustWait;
        countdown.Object.Active = mustWait;
        // Only change the colour. If the button were disabled, the time on it would be hard to read.
        var look = mustWait || isRequestRunning ? ButtonLook.Resting : ButtonLook.Gold;
        if (button.Look != look) button.Look = look;
    }

    async Task Ask(Action requestEnded)
    {
        if (TimeLeft > TimeSpan.Zero || isRequestRunning) return;
        isRequestRunning = true;
        var failure = await ClanController.Current.Donations.AskForDonation();
        if (failure == null) ClanLifeRequestTimeLocalStorage.StartWait(ClanConfig.Hearts.WaiteTimeForNextHeartRequest);
        else
        {
            ClanErrorUtilities.ShowAnimatedError(failure, this);
            // If the server has accepted the request and only the reply was lost, the player's data contains the new waiting time.
            await ClanController.Current.Users.RefreshMe();
        }
        isRequestRunning = false;
        if (!IsGone) requestEnded();
    }
}
