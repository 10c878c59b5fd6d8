using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Asks before a level is left in which a move was made.</summary>
public sealed class QuiteLevelPopup : BasePopup
{
    public const string Path = "popups/quit-level";

    LevelManager level = null!;

    public void Config(LevelManager level) => this.level = level;

    Look Look => Look.Of(level.CurrentLevelData.DifficultyUi);

    protected override Component Build() => Panel(Look, LocalizationTerms.Core.Popup.ExitLevel.Title, CloseSelf,
        Heading(LocalizationTerms.Core.Popup.ExitLevel.Reminds),
        OpenTargets.Make(level, Look),
        !OwedHeart.IsAtStake(level) ? null : Row(16, Icon("heart", 64), Caption(LocalizationTerms.Core.Popup.ExitLevel.Heart)),
        Row(30,
            Button(LocalizationTerms.General.Utils.ContinueGame, CloseSelf).AtLeast(340).Named("stay"),
            Button(LocalizationTerms.Core.Level.Leave, Exit, ButtonLook.Danger).AtLeast(240).Named("leave")));

    static void Exit() => CoreContainer.LevelExit!.ExitCurrentLevel();
}
