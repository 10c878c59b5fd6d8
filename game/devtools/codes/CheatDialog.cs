using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.DevTools;

/// <summary>
/// The dialog in which developers enter their code words. It opens after six quick taps on the game's logo in the settings.
/// </summary>
public sealed class CheatDialog : MessagePopup
{
    public const string Path = "popups/cheat";

    Field codeField = null!;
    Label answerLabel = null!;

    public static void ShowCheatWindow() => MainContainer.PopupManager.ShowDialog<CheatDialog>(Path);

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Developer.Code.Title, CloseSelf,
        Parts.Figure("uncle-pinwheel", 260, "idle"),
        codeField = Field(TextWidth, "", LocalizationTerms.Developer.Code.Hint, _ => OnDoCheat()),
        answerLabel = Message("").Sized(32),
        Button(LocalizationTerms.Developer.Code.Try, OnDoCheat).AtLeast(320).Named("try"));

    protected override void Started()
    {
        codeField.Activate();
        codeField.KeyPressed += key =>
        {
            if (key == EditKey.Back) CloseSelf();  // EditKey.Back is the Escape key
        };
    }

    void OnDoCheat()
    {
        string? answer = DeveloperCodes.Current.Apply(codeField.Text);
        if (answer == null)  // the code word for closing was entered
        {
            CloseSelf();
            return;
        }
        answerLabel.Text = answer;
        codeField.Activate();
    }
}
