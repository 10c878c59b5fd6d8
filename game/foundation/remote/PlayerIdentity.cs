using Wemble.Host;

namespace Wemble.Foundation;

/// <summary>Desktops have no advertising identity: the installation's own takes its place with the server.</summary>
static class PlayerIdentity
{
    public static void Keep() => ABTestRepository.SaveAdvertisementId($"DEVICE_ID_{Run.Current.Get<Device>().Id}");
}
