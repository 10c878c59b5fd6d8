using Wemble.Ui;

namespace Wemble.Online;

public static class JwtUtility
{
    static WembleServerCommunicationInitialization StartUp => MainContainer.JwtContainer.WembleServerCommunicationInitialization;

    public static bool IsConnected => StartUp.IsJwtSuccessfullyInitialized;
    public static bool IsConnecting => MainContainer.JwtContainer.IsJwtActive && !StartUp.IsJwtInitializationDone;

    /// <summary>Whether the start-up has succeeded. It never ends while the server is switched off by its settings.</summary>
    public static Task<bool> WaitForJwtInitializationAsync() => StartUp.Wait();

    public static void OpenNoInternetPopupAndReInitializeJwt()
    {
        ErrorPopup.Show(LocalizationTerms.Clan.Error.NoInternet, isOffline: true);
        ConnectAnew();
    }

    /// <summary>Where the start-up has failed: the server may be back.</summary>
    public static void ConnectAnew()
    {
        if (StartUp is { IsJwtInitializationDone: true, IsJwtSuccessfullyInitialized: false }) StartUp.Setup();
    }
}
