using System.Security.Cryptography;

namespace Wemble.Foundation;

/// <summary>
/// By what contests, gift codes and the game server know the player. It goes with the garden, so that they know the player on each of their computers.
/// Desktops have no advertising identifier: the id of the installation where the garden began takes its place.
/// </summary>
static class PlayerIdentity
{
    public static void EnsureExists()
    {
        if (!ABTestRepository.HasAdvertisementId()) ABTestRepository.SaveAdvertisementId($"DEVICE_ID_{Run.Current.Get<Device>().Id}");
    }

    /// <summary>For a garden that begins where another was: what that one has won and used up is not this one's.</summary>
    public static void Renew() => ABTestRepository.SaveAdvertisementId($"DEVICE_ID_{RandomNumberGenerator.GetHexString(32, lowercase: true)}");

    /// <summary>Asks the device first. Either id opens accounts, so neither is logged.</summary>
    public static async Task RequestFromDevice()
    {
        var run = Run.Current;
        try
        {
            if (run.Get<Device>().AdvertisingId is { } request)
            {
                var (id, error) = await request();
                run.Note($"advertisingId ***** {error}");
                if (id != "")
                {
                    ABTestRepository.SaveAdvertisementId(id);
                    return;
                }
                run.Note("RequestAdvertisingIdentifierAsync: has Error");
                RemoteEntry.ReportError(string.IsNullOrWhiteSpace(error) ? "Get Adverstisment Id failed!" : "Get Adverstisment Id has error!");
            }
        }
        catch (Exception e)
        {
            run.Note($"The advertising identifier was refused: {e.Message}");
            RemoteEntry.ReportError("Get Adverstisment Id failed! in catch");
        }
        EnsureExists();
    }
}
