using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Darkens the map and shows what a feature has to explain.</summary>
sealed class MetaHudTutorialBehaviour(MetaHudTutorialModel model) : Component
{
    Spotlight? lesson;

    protected override void Enabled() => model.OnTutorialActivationChanged += Show;
    protected override void Disabled() => model.OnTutorialActivationChanged -= Show;

    void Show()
    {
        lesson.OrNullIfGone()?.Close();
        if (!model.ShownTutorial) return;
        lesson = Spotlight.Show(this).Until(SpotlightClick.ClosesAnywhere, model.ClearTutorial);
        lesson.Content = () => Row(Theme.Gap,
            model.Icon is { } icon ? Icon(icon, 170) : null,
            model.HasBubble ? Speech(PersianUtil.EnglishToArabicNumber(model.TutorialText)).Sized(42).Wide(480) : null);
    }
}
