using System.Security.Cryptography;

namespace Wemble.Foundation;

/// <summary>
/// The id by which the contests, the gift codes and the game server know the player. It is part of the garden, so it is the same on all
/// computers of the player. It is named after the advertising identifier of phones. Desktops have none, so the id of the installation is
/// used instead.
/// </summary>
static class PlayerIdentity
{
    /// <summary>Uses the id of this installation if the player has no id yet.</summary>
    public static void EnsureExists()
    {
        if (!ABTestRepository.HasAdvertisementId()) ABTestRepository.SaveAdvertisementId($"DEVICE_ID_{Run.Current.Get<Device>().Id}");
    }

    /// <summary>
    /// Creates a new random id. Needed when a new garden begins on this computer, so that the servers don't give it the prizes and used
    /// gift codes of the old one.
    /// </summary>
    public static void Renew() =>
        ABTestRepository.SaveAdvertisementId($"DEVICE_ID_{RandomNumberGenerator.GetHexString(32, lowercase: true)}");

    /// <summary>Uses the device's advertising identifier as the player's id, if the device gives one.</summary>
    /// <param name="reportsAllFailures">False: only an empty answer without a reason is reported to the analytics service.</param>
    public static async Task RequestAdvertisementId(bool reportsAllFailures)
    {
        var run = Run.Current;
        try
        {
            if (run.Get<Device>().RequestAdvertisingId is { } request)
            {
                var (id, error) = await request();
                run.Note($"advertisingId ***** {error}");  // never log the id itself: it gives access to the player's accounts
                if (id != "")
                {
                    ABTestRepository.SaveAdvertisementId(id);
                    return;
                }
                run.Note("RequestAdvertisingIdentifierAsync: has Error");
                if (string.IsNullOrWhiteSpace(error)) RemoteEntry.ReportError("Get Adverstisment Id failed!");
                else if (reportsAllFailures) RemoteEntry.ReportError("Get Adverstisment Id has error!");
            }
            else if (reportsAllFailures) RemoteEntry.ReportError("Get Adverstisment Id failed! not supported");
        }
        catch (Exception e)
        {
            run.Note($"The advertising identifier was refused: {e.Message}");
            if (reportsAllFailures) RemoteEntry.ReportError("Get Adverstisment Id failed! in catch");
        }
        EnsureExists();
    }
}
