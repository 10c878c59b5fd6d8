/*
 * Keeps no state of its own here: both properties read and write through to Shared<Map>.
 */
namespace Wemble.Meta;

public static partial class MetaContainer
{
    public static MapCameraController? MapCameraController { get => Shared<Map>.Get<MapCameraController>(); set => Shared<Map>.Put(value); }
    public static MapSwitchLoader? MapSwitchLoader { get => Shared<Map>.Get<MapSwitchLoader>(); set => Shared<Map>.Put(value); }
}
