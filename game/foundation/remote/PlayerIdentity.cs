namespace Wemble.Foundation;

/// <summary>By what the servers know the player. Desktops have no advertising identifier: the installation's own id takes its place.</summary>
static class PlayerIdentity
{
    public static void Keep() => ABTestRepository.SaveAdvertisementId($"DEVICE_ID_{Run.Current.Get<Device>().Id}");

    /// <summary>Asks the device first. Either id opens accounts, so neither is logged.</summary>
    public static async Task Ask()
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
                RemoteEntry.Complain(string.IsNullOrWhiteSpace(error) ? "Get Adverstisment Id failed!" : "Get Adverstisment Id has error!");
            }
        }
        catch (Exception e)
        {
            run.Note($"The advertising identifier was refused: {e.Message}");
            RemoteEntry.Complain("Get Adverstisment Id failed! in catch");
        }
        Keep();
    }
}
