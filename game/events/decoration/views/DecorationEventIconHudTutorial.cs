using Wemble.Meta;
using Wemble.Ui;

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
            var tutorial = MetaContainer.MetaHudTutorialModel!;
            tutorial.SetTutorial(hasBubble: true, "fair-dragon", LocalizationTerms.Fixed.DecorationEvent.SeeDragon);
            var icon = Object.FindAllBelow<MapIcon>().FirstOrDefault(icon => icon.Object.Name == FairParts.IconName);
            Spotlight.Shown!.Light(() => icon).Until(SpotlightClick.ClosesOnTarget, () =>
            {
                tutorial.ClearTutorial();
                DecorationEventMainPopup.Show();
            });
            yield return Wait.Until(() => !tutorial.ShownTutorial);
        }
        Remove();
    }
}
