using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Asks before the player leaves a level in which they have made a move, and shows what leaving would cost.</summary>
public sealed class QuiteLevelPopup : BasePopup
{
    public const string Path = "popups/quit-level";
    const float PanelWidth = 900, InnerWidth = 760;

    LevelManager level = null!;

    /// <summary>What the dialog shows in place of the open targets. Null if it shows the targets.</summary>
    LoseNotice? notice;

    public void Config(LevelManager level)
    {
        this.level = level;
        notice = level.AttemptSockets.QuitNotices.GetAll().FirstOrDefault();
    }

    Look Look => Look.Of(level.CurrentLevelData.DifficultyUi);

    protected override Component Build() => Panel(Look, LocalizationTerms.Core.Popup.ExitLevel.Title, CloseSelf,
        Heading(notice?.Words ?? LocalizationTerms.Core.Popup.ExitLevel.Reminds),
        notice != null ? Layers(notice.MakePicture()).Inset(Look).AtLeast(InnerWidth, 130) : OpenTargets.Make(level, Look, InnerWidth),
        HeartPenalty.AppliesTo(level) ? HeartPenalty.Warning(76).To(Side.Start) : null,
        Row(30,
            Button(LocalizationTerms.General.Utils.ContinueGame, CloseSelf).AtLeast(450).Named("stay"),
            Button(LocalizationTerms.Core.Level.Leave, Exit, ButtonLook.Danger).AtLeast(280).Named("leave"))).Wide(PanelWidth);

    static void Exit() => CoreContainer.LevelExit!.ExitCurrentLevel();
}
