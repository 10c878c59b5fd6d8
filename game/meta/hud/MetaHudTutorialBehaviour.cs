using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Darkens the map and lets Toranj say what a feature has to explain.</summary>
sealed class MetaHudTutorialBehaviour(MetaHudTutorialModel model) : View
{
    protected override void Enabled() => model.OnTutorialActivationChanged += Rebuild;
    protected override void Disabled() => model.OnTutorialActivationChanged -= Rebuild;

    protected override Component Build()
    {
        if (!model.ShownTutorial) return Space();
        var sheet = Layers().Fill();
        sheet.Object.Add(new Shade { TakesTaps = false });
        return Layers(sheet,
            Row(40,
                Figure("toranj", 560, "talk"),
                model.HasBubble ? Bubble(PersianUtil.EnglishToArabicNumber(model.TutorialText), Tail.Start, 620) : null,
                model.HasIconBubble ? Layers(Icon("gift-red-2", 150)).Pad(34, 26, 34, 38).On(Run.Get<Pictures>().Of("speech-bubble")) : null)).Fill();
    }
}
