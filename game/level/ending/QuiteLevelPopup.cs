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
        notice != null ? Layers(notice.MakePicture()).Inset(Look).AtLeast(InnerWidth, 130) : OpenTargets.Make(level, Look, InnerWidth),
        Lines(),
        Row(30,
            Button(LocalizationTerms.General.Utils.ContinueGame, CloseSelf).AtLeast(450).Named("stay"),
            Button(LocalizationTerms.Core.Level.Leave, Exit, ButtonLook.Danger).AtLeast(280).Named("leave"))).Wide(PanelWidth);

    /// <summary>What leaving costs, one below the other.</summary>
    Component? Lines()
    {
        Component[] lines =
        [
            .. level.Stakes.QuitLines.Ask().Select(line => Row(Theme.Inner, line.MakePicture(), Caption(line.Words).OneLine())),
            .. OwedHeart.IsAtStake(level) ? [OwedHeart.Warning(76)] : Array.Empty<Component>(),
        ];
        return lines.Length == 0 ? null : Column(0, Each(lines, line => line.To(Side.Start)));
    }

    static void Exit() => CoreContainer.LevelExit!.ExitCurrentLevel();
}
