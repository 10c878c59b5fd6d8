using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>Points at the fair's icon after its opening scene. Greetings wait until the icon is tapped, or the map is left.</summary>
sealed class DecorationEventIconHudTutorial : Component
{
    const double HudIsBackAfter = .6;

    protected override void Enabled() => Begin(Point());

    IEnumerator<Wait> Point()
    {
        using (MetaContainer.MetaStateModel.PopupWrapperLockers.Hold(this))
        {
            yield return Wait.Seconds(HudIsBackAfter);
            yield return Wait.Until(() => !MainContainer.PopupManager.IsAnyDialogActive() && !MetaContainer.MetaStateModel.IsMetaRunningTask && Spotlight.Shown == null);
            var icon = Object.FindAllBelow<MapIcon>().FirstOrDefault(icon => icon.Object.Name == FairParts.IconName);
            var lesson = Spotlight.Show(this).Light(() => icon).Until(ClickCounts.InHole, DecorationEventMainPopup.Show);
            lesson.Content = () => Row(Theme.Gap, Icon("fair-dragon", 170), Speech(LocalizationTerms.Fixed.DecorationEvent.SeeDragon).Sized(42).Wide(480));
            yield return Wait.Until(() => lesson.IsGone);
        }
        Remove();
    }
}
