using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Closing the window in a level that has begun would cost a heart: the player is asked first. Who closes it again means it.</summary>
sealed class CloseQuestion(LevelManager level) : Component
{
    Slot<QuitGamePopup> question;

    protected override void Enabled() => Run.Get<Leaving>().AsksFirst += Ask;
    protected override void Disabled() => Run.Get<Leaving>().AsksFirst -= Ask;

    bool Ask()
    {
        if (!OwedHeart.IsAtStake(level) || level.MovesSpent == 0 || level.recentlyStateChanged || question.Value != null) return false;
        question.Value = MainContainer.PopupManager.ShowDialog<QuitGamePopup>(QuitGamePopup.Path);
        question.Value.Warning = () => OwedHeart.Warning(76);
        return true;
    }
}
