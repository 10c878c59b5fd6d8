using Wemble.AdsAnalytics;

namespace Wemble.DevTools;

/// <summary>Shows a video advert. A developer adds this component to a scene by hand, to see whether adverts work there.</summary>
public sealed class AdServiceTest : Component
{
    public void Request() => AdHandler.RequestAndShowVideoAd(VideoAdType.Heart);
}

/// <summary>
/// Moves a mask over an item of the map. A developer adds this component to a scene by hand, to see whether positions are converted
/// correctly.
/// </summary>
public sealed class Test(SceneObject item, SceneObject mask) : Component
{
    public void Fix()
    {
        var camera = Camera.Showing(item);
        var pixel = camera.ToPixel(item.WorldPosition);
        mask.Position = mask.ToLocal(camera.ToWorld(pixel)) with { Z = 0 };
    }
}
