using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The words and buttons over a preview. The tap that began it must not end it: at first they are dead.</summary>
sealed class PreviewView(PreviewFeatureConfigurationData preview) : View
{
    const double DeadSeconds = 1.5, SlideSeconds = .15;
    const float Above = 48, Far = 1000;

    readonly List<Button> buttons = [];
    bool isAlive;

    protected override void Started() => Object.Later(DeadSeconds, () =>
    {
        isAlive = true;
        foreach (var button in buttons) button.Usable = true;
    });

    protected override Component Build()
    {
        buttons.Clear();
        if (preview.UIType == PreviewFeatureUiType.Empty) return Layers();
        return Layers(
            preview.PreviewText == null ? null : Bubble(Speech(preview.PreviewText).Sized(42), Tail.None).At(.5f, 0, 0, Theme.Margin).Named("header"),
            preview.UIType == PreviewFeatureUiType.Return ? ReturnButton() : TickAndExit()).Fill();
    }

    Button ReturnButton() =>
        Keep(Button(LocalizationTerms.Story.Preview.Back, () => preview.OnReturnCallBack?.Invoke(), ButtonLook.Secondary))
            .AtLeast(340).At(.5f, 1, 0, -Above).Named("return");

    LayersBox TickAndExit() => Layers(
        preview.TopLeftPanel?.Invoke().At(0, 0, Theme.Margin + 20, Theme.Margin),
        Row(48,
            Answer("exit", "icon-cross", ButtonLook.Danger, preview.OnExitCallBack, preview.ConditionToShowExitButton, -Far),
            preview.BottomMidPanel?.Invoke(),
            Answer("tick", "icon-check", ButtonLook.Primary, preview.OnTickCallBack, preview.ConditionToShowTickButton, Far)).At(.5f, 1, 0, -Above)).Fill();

    /// <summary>Its place is kept while it is away.</summary>
    LayersBox Answer(string name, string picture, ButtonLook look, Action? tapped, Func<bool>? condition, float from)
    {
        var button = Keep(IconButton(picture, () => tapped?.Invoke(), look, size: 140)).Named(name);
        var place = Layers(button).Size(140, 140);
        if (condition == null) return place;
        button.Object.Active = false;
        Begin(SlideIn(button, condition, from));
        return place;
    }

    static IEnumerator<Wait> SlideIn(Button button, Func<bool> condition, float from)
    {
        yield return Wait.Until(() => button.IsGone || condition());
        if (button.IsGone) yield break;
        button.Object.Active = true;
        button.Seat().Offset = new(from, 0);
        button.Slide(default, SlideSeconds).With(Ease.OutSine);
    }

    Button Keep(Button button)
    {
        button.Usable = isAlive;
        buttons.Add(button);
        return button;
    }
}
