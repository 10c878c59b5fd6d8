using Wemble.Meta;
using static Wemble.Host.Parts;

namespace Wemble.Stage;

static class MapIconActs
{
    /// <summary>
    /// The map with <c>--count</c> more icons on each side. Some have a timer, a second text, a number or a mark, so every form of an
    /// icon is seen.
    /// </summary>
    [Act("icons", OpensDialog = false)]
    static void CrowdTheMap(Run run, Options options)
    {
        var map = run.Get<MapSockets>();

        // Each icon has to belong to a feature, but any feature's name will do.
        foreach (int i in Enumerable.Range(0, options.Int("count", 8)))
        {
            map.StartIcons.Add(FeaturesType.Tv, () => Sample(i));
            map.EndIcons.Add(FeaturesType.Sunflower, () => Sample(i + 1));
            if (i >= 3) continue;  // the corner and the row of buttons get only three more
            map.CornerIcons.Add(FeaturesType.DynamicLetter, () => Sample(i));
            map.MapButtons.Add(FeaturesType.Clan, () => MetaHudPanel.MapButton("star", () => { }));
        }
        Acts.OpenMap(run);
    }

    static MapIcon Sample(int i) => Part("sample", new MapIcon("map-pot", () => { })
    {
        UpperText = i % 4 == 3 ? null : () => "11:20:45",
        LowerText = i == 2 ? () => LocalizationTerms.General.Utils.Play : null,
        Count = () => i % 3 == 0 ? i : 0,
        IsMarked = () => i == 1,
        IsGreyed = () => i == 4,
    });
}
