using Wemble.Meta;

namespace Wemble.Passes;

/// <summary>Lets the medals of the last levels fly to a pass's icon once the map is free. Add it in <see cref="MapSockets.Built"/>.</summary>
/// <param name="iconName">The name of the icon's part.</param>
/// <param name="fillsBar">The collected medals reach the next step: the pass then opens by itself.</param>
sealed class MedalsOnMap(Pass pass, string iconName, Func<bool> fillsBar, Action open) : Component
{
    const double BeforeSeconds = .5;

    static bool IsMapFree => MetaContainer.MetaStateModel.IsMapFree;

    protected override void Started()
    {
        if (pass.PointClaimedFromLevel > 0) Begin(Show());
    }

    IEnumerator<Wait> Show()
    {
        do
        {
            yield return Wait.Until(() => IsMapFree);
            yield return Wait.Seconds(BeforeSeconds + WavingFlight.FadePeriod);
        } while (!IsMapFree);

        var hud = MetaContainer.MetaHudPanel!.Object;
        if (pass.IsCurrentlyActivated && hud.FindAllBelow<MapIcon>().FirstOrDefault(icon => icon.Object.Name == iconName) is { } icon)
            yield return Wait.For(WavingFlight.Send(hud, pass.Medal, pass.PointClaimedFromLevel, icon.Inside));
        pass.PointClaimedFromLevel = 0;
        yield return Wait.Seconds(2 * WavingFlight.FadePeriod);

        // Never over something that the player has opened meanwhile.
        yield return Wait.Until(() => IsMapFree);
        if (pass.IsCurrentlyActivated && fillsBar()) open();
    }
}
