using System.Numerics;
using Wemble.Map;
using Wemble.Meta;

namespace Wemble.Tests.Meta;

/// <summary>Steps that many tests of the town need.</summary>
static class TownScene
{
    public static MapServices Elements => MapServices.Current;
    public static MapCameraController Camera => MetaContainer.MapCameraController!;

    /// <summary>Loads elements, gives them their first look after the ruin, and makes them visible.</summary>
    public static void Restore(this MapScene map, params string[] elements)
    {
        MapAreas.LoadAllAreasOf(1);
        foreach (string element in elements)
        {
            Elements.Variation.SetVariation(element, 2);
            Elements.Visibility.SetVisibleState(element, true);
        }
        map.Run.Play(.6);
    }

    public static Vector2 PixelOf(string element)
    {
        var area = Elements.Engine.ObjectOf(element)!.FindBelow<TapArea>()!;
        return Camera.MapCamera.ToPixel(area.Object.ToWorld(new Vector3(area.Middle.X, -area.Middle.Y, 0) / MapSpace.PixelsPerUnit));
    }

    public static int LookOf(string element) => Elements.Variation.GetCurrentVariationIndex(element);
}
