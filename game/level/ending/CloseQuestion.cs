using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Level;

/// <summary>Closing the window in a level that has begun would cost a heart or a streak: the player is asked first. Who closes it again means it.</summary>
sealed class CloseQuestion(LevelManager level) : Component
{
    Slot<QuitGamePopup> question;

    protected override void Enabled() => Run.Get<GameExit>().ConfirmWithPlayer += Ask;
    protected override void Disabled() => Run.Get<GameExit>().ConfirmWithPlayer -= Ask;

    bool Ask()
    {
        if (level.IsFree || level.MovesSpent == 0 || level.recentlyStateChanged || question.Value != null) return false;
        var streak = level.Stakes.QuitNotices.Ask().FirstOrDefault();
        if (streak == null && !OwedHeart.IsAtStake(level)) return false;
        question.Value = MainContainer.PopupManager.ShowDialog<QuitGamePopup>(QuitGamePopup.Path);
        question.Value.Warning = () => Column(Theme.Inner,
            streak == null ? null : Kit.Caption(streak.Words).OneLine(), OwedHeart.IsAtStake(level) ? OwedHeart.Warning(76) : null);
        return true;
    }
}
