using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Asks before a level is left in which a move was made.</summary>
public sealed class QuiteLevelPopup : BasePopup
{
    public const string Path = "popups/quit-level";
    const float PanelWidth = 900, InnerWidth = 760;

    LevelManager level = null!;
    LoseNotice? notice;

    public void Config(LevelManager level) => (this.level, notice) = (level, level.Stakes.QuitNotices.Ask().FirstOrDefault());

    Look Look => Look.Of(level.CurrentLevelData.DifficultyUi);

    protected override Component Build() => Panel(Look, LocalizationTerms.Core.Popup.ExitLevel.Title, CloseSelf,
        Heading(notice?.Words ?? LocalizationTerms.Core.Popup.ExitLevel.Reminds),
        notice != null ? Layers(notice.Things()).Inset(Look).AtLeast(InnerWidth, 130) : OpenTargets.Make(level, Look, InnerWidth),
        Lines(),
        !OwedHeart.IsAtStake(level) ? null : OwedHeart.Warning(76),
        Row(30,
            Button(LocalizationTerms.General.Utils.ContinueGame, CloseSelf).AtLeast(450).Named("stay"),
            Button(LocalizationTerms.Core.Level.Leave, Exit, ButtonLook.Danger).AtLeast(280).Named("leave"))).Wide(PanelWidth);

    Component? Lines() => level.Stakes.QuitLines.Ask().ToArray() is { Length: > 0 } lines
        ? Column(0, Each(lines, line => Row(Theme.Inner, line.Things(), Caption(line.Words).OneLine())))
        : null;

    static void Exit() => CoreContainer.LevelExit!.ExitCurrentLevel();
}
