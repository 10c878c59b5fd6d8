using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// The text and buttons in front of a preview. At first the buttons don't work, so that a double click on the button that started the
/// preview doesn't end it.
/// </summary>
sealed class PreviewView(PreviewFeatureConfigurationData preview) : View
{
    const double DisabledSeconds = 1.5, SlideSeconds = .15;
    const float BottomMargin = 48, HiddenOffset = 1000;

    readonly List<Button> buttons = [];
    bool areButtonsUsable;

    protected override void Started() => Object.Later(DisabledSeconds, () =>
    {
        areButtonsUsable = true;
        foreach (var button in buttons) button.Usable = true;
    });

    protected override Component Build()
    {
        buttons.Clear();
        if (preview.UIType == PreviewFeatureUiType.Empty) return Layers();
        return Layers(
            preview.PreviewText == null
                ? null
                : Bubble(Speech(preview.PreviewText).Sized(42), Tail.None).At(.5f, 0, 0, Theme.Margin).Named("header"),
            preview.UIType == PreviewFeatureUiType.Return ? ReturnButton() : TickAndExit()).Fill();
    }

    Button ReturnButton() =>
        UsableAfterDelay(Button(LocalizationTerms.Story.Preview.Back, () => preview.OnReturnCallBack?.Invoke(), ButtonLook.Secondary))
            .AtLeast(340).At(.5f, 1, 0, -BottomMargin).Named("return");

    LayersBox TickAndExit() => Layers(
        preview.TopLeftPanel?.Invoke().At(0, 0, Theme.Margin + 20, Theme.Margin),
        Row(48,
            TickOrExitButton(
                "exit", "icon-cross", ButtonLook.Danger, preview.OnExitCallBack, preview.ConditionToShowExitButton, -HiddenOffset),
            preview.BottomMidPanel?.Invoke(),
            TickOrExitButton(
                "tick", "icon-check", ButtonLook.Primary, preview.OnTickCallBack, preview.ConditionToShowTickButton, HiddenOffset))
            .At(.5f, 1, 0, -BottomMargin)).Fill();

    /// <param name="condition">The button slides in when this returns true. Until then its place stays empty.</param>
    /// <param name="startOffset">From where the button slides in.</param>
    LayersBox TickOrExitButton(string name, string picture, ButtonLook look, Action? tapped, Func<bool>? condition, float startOffset)
    {
        var button = UsableAfterDelay(IconButton(picture, () => tapped?.Invoke(), look, size: 140)).Named(name);
        var place = Layers(button).Size(140, 140);
        if (condition == null) return place;
        button.Object.Active = false;
        Begin(SlideIn(button, condition, startOffset));
        return place;
    }

    static IEnumerator<Wait> SlideIn(Button button, Func<bool> condition, float startOffset)
    {
        yield return Wait.Until(() => button.IsGone || condition());
        if (button.IsGone) yield break;
        button.Object.Active = true;
        button.Layout().Offset = new(startOffset, 0);
        button.Slide(default, SlideSeconds).With(Ease.OutSine);
    }

    Button UsableAfterDelay(Button button)
    {
        button.Usable = areButtonsUsable;
        buttons.Add(button);
        return button;
    }
}
