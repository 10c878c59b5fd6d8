using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Shows the hint that a feature has set in <see cref="MetaHudTutorialModel"/>. The rest of the map is darkened.</summary>
sealed class MetaHudTutorialBehaviour(MetaHudTutorialModel model) : Component
{
    Spotlight? spotlight;

    protected override void Enabled() => model.OnTutorialActivationChanged += UpdateHint;
    protected override void Disabled() => model.OnTutorialActivationChanged -= UpdateHint;

    void UpdateHint()
    {
        spotlight.OrNullIfGone()?.Close();
        bool hasHint = model.ShownTutorial;
        if (!hasHint) return;
        spotlight = Spotlight.Show(this).SetClickMode(SpotlightClick.ClosesAnywhere, clicked: model.ClearTutorial);
        spotlight.Content = () => Row(Theme.Gap,
            model.Icon is { } icon ? Icon(icon, 170) : null,
            model.HasBubble ? Speech(PersianUtil.ToLocalizeNumbers(model.TutorialText)).Sized(42).Wide(480) : null);
    }
}
