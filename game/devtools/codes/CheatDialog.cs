using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.DevTools;

/// <summary>Takes the developers' code words. Six quick taps on the game's name in the settings lead here.</summary>
public sealed class CheatDialog : MessagePopup
{
    public const string Path = "popups/cheat";

    Field code = null!;
    Label answer = null!;

    public static void ShowCheatWindow() => MainContainer.PopupManager.ShowDialog<CheatDialog>(Path);

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Developer.Code.Title, CloseSelf,
        Parts.Figure("uncle-pinwheel", 260, "idle"),
        code = Field(TextWidth, "", LocalizationTerms.Developer.Code.Hint, _ => OnDoCheat()),
        answer = Message("").Sized(32),
        Button(LocalizationTerms.Developer.Code.Try, OnDoCheat).AtLeast(320).Named("try"));

    protected override void Started()
    {
        code.Activate();
        code.KeyPressed += key =>
        {
            if (key == EditKey.Back) CloseSelf();
        };
    }

    void OnDoCheat()
    {
        if (DeveloperCodes.Current.Evaluate(code.Text) is not { } words) CloseSelf();
        else
        {
            answer.Text = words;
            code.Activate();
        }
    }
}
