using Wemble.Map;

namespace Wemble.Meta;

/// <summary>The button to the other map. There is none until the story has been to the lake.</summary>
sealed class MapSwitchActivation : View
{
    /// <summary>0: nowhere yet.</summary>
    int leadsTo;

    static int Other => !ScenarioMap.IsMapAvailable(MapSwitchLoader.Lakeside) ? 0
        : ActiveMapStorage.CurrentActiveMap == MapSwitchLoader.Town ? MapSwitchLoader.Lakeside : MapSwitchLoader.Town;

    /// <summary>As large as its button, not as the screen.</summary>
    protected override void Created() => this.Seat().Fills = false;

    protected override Component Build() => (leadsTo = Other) == 0 ? Parts.Space()
        : MetaHudPanel.MapButton(leadsTo == MapSwitchLoader.Town ? "icon-map-town" : "icon-map-lake",
            () => MetaContainer.MapSwitchLoader!.OnMapSwitchButtonClick()).Named("other map");

    protected override void Enabled() => Begin(Watch());

    IEnumerator<Wait> Watch()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            if (leadsTo != Other) Rebuild();
        }
    }
}
