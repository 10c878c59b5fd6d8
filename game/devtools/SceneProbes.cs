using Wemble.AdsAnalytics;

namespace Wemble.DevTools;

/// <summary>To be put into a scene by hand, to try the adverts there.</summary>
public sealed class AdServiceTest : Component
{
    public void Request() => AdHandler.RequestAndShowVideoAd(VideoAdType.Heart);
}

/// <summary>To be put into a scene by hand, to try whether a mask finds a thing of the map.</summary>
public sealed class Test(SceneObject item, SceneObject mask) : Component
{
    public void Fix()
    {
        var camera = Camera.Showing(item);
        mask.Position = mask.ToLocal(camera.ToWorld(camera.ToPixel(item.WorldPosition))) with { Z = 0 };
    }
}
