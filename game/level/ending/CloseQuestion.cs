using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Level;

/// <summary>
/// Asks before the player closes the game's window in the middle of a level, if that would cost a heart or a streak of wins.
/// </summary>
sealed class CloseQuestion(LevelManager level) : Component
{
    Slot<QuitGamePopup> question;

    protected override void Enabled() => Run.Get<GameExit>().ConfirmWithPlayer += Ask;
    protected override void Disabled() => Run.Get<GameExit>().ConfirmWithPlayer -= Ask;

    /// <returns>True if the game must stay open, because the player is asked first.</returns>
    bool Ask()
    {
        if (level.IsBeginnerLevel || level.MovesSpent == 0) return false;  // closing the game costs no heart
        if (level.Outcome != LevelOutcome.Playing) return false;
        bool isAskedAlready = question.Value != null;
        if (isAskedAlready) return false;  // closing the window a second time closes the game

        // An event can warn of what the player would lose by quitting, such as a streak of wins.
        var notice = level.AttemptSockets.QuitNotices.GetAll().FirstOrDefault();
        if (notice == null && !HeartPenalty.AppliesTo(level)) return false;

        question.Value = MainContainer.PopupManager.ShowDialog<QuitGamePopup>(QuitGamePopup.Path);
        question.Value.Warning = () => Column(Theme.Inner,
            notice == null ? null : Kit.Caption(notice.Words).OneLine(),
            HeartPenalty.AppliesTo(level) ? HeartPenalty.Warning(height: 76) : null);
        return true;
    }
}
