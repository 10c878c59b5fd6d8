using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>
/// Shows the medals of the last levels on the map: they fly to the pass's icon as soon as no dialog or scene is open. Add it in
/// <see cref="MapSockets.Built"/>.
/// </summary>
/// <param name="iconName">The name of the pass's icon on the map.</param>
/// <param name="isNextStepReached">Whether the new medals are enough for the next step. Then the pass's screen opens by itself.</param>
sealed class MedalsOnMap(Pass pass, string iconName, Func<bool> isNextStepReached, Action openScreen) : Component
{
    const double SecondsBeforeMedals = .7, SecondsBeforeScreen = .4;

    static bool IsMapFree => MetaContainer.MetaStateModel.IsMapFree;

    protected override void Started()
    {
        if (pass.PointClaimedFromLevel > 0) Begin(Show());
    }

    IEnumerator<Wait> Show()
    {
        // Wait until the map is free, and still free after a moment.
        do
        {
            yield return Wait.Until(() => IsMapFree);
            yield return Wait.Seconds(SecondsBeforeMedals);
        } while (!IsMapFree);

        var hud = MetaContainer.MetaHudPanel!.Object;
        if (pass.IsCurrentlyActivated)
        {
            var icon = hud.FindAllBelow<MapIcon>().FirstOrDefault(found => found.Object.Name == iconName);
            if (icon != null) yield return Wait.For(WavingFlight.Send(hud, pass.Medal, pass.PointClaimedFromLevel, icon.Inside));
        }
        pass.PointClaimedFromLevel = 0;
        yield return Wait.Seconds(SecondsBeforeScreen);

        // The player may have opened a dialog during the animation. The pass's screen waits until it is closed.
        yield return Wait.Until(() => IsMapFree);
        if (pass.IsCurrentlyActivated && isNextStepReached()) openScreen();
    }
}
