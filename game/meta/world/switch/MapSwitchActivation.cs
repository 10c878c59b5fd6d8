using Wemble.Map;

namespace Wemble.Meta;

/// <summary>The button that switches between the town and the lakeside. It appears when the story has opened the lakeside.</summary>
sealed class MapSwitchActivation : View
{
    const int NoMap = 0;

    /// <summary>The map to which the present button leads, or <see cref="NoMap"/> if there is no button.</summary>
    int buttonMap;

    /// <summary>The map that isn't shown now, or <see cref="NoMap"/> if the player can't go there yet.</summary>
    static int OtherMap
    {
        get
        {
            if (!ScenarioMap.IsMapAvailable(MapSwitchLoader.Lakeside)) return NoMap;
            return ActiveMapStorage.CurrentActiveMap == MapSwitchLoader.Town ? MapSwitchLoader.Lakeside : MapSwitchLoader.Town;
        }
    }

    /// <summary>A view fills the whole screen by default. This one is only as large as its button.</summary>
    protected override void Created() => this.Layout().Fills = false;

    protected override Component Build()
    {
        buttonMap = OtherMap;
        if (buttonMap == NoMap) return Parts.Space();
        string picture = buttonMap == MapSwitchLoader.Town ? "icon-map-town" : "icon-map-lake";
        return MetaHudPanel.MapButton(picture, () => MetaContainer.MapSwitchLoader!.OnMapSwitchButtonClick()).Named("other map");
    }

    protected override void Enabled() => Begin(UpdateEverySecond());

    IEnumerator<Wait> UpdateEverySecond()
    {
        while (true)
        {
            yield return Wait.Seconds(1);
            if (buttonMap != OtherMap) Rebuild();
        }
    }
}
