using Wemble.Ui;

namespace Wemble.Online;

/// <summary>Tells whether the game is connected to the main server.</summary>
public static class JwtUtility
{
    static WembleServerCommunicationInitialization Connection => MainContainer.JwtContainer.WembleServerCommunicationInitialization;

    public static bool IsConnected => Connection.IsJwtSuccessfullyInitialized;
    public static bool IsConnecting => MainContainer.JwtContainer.ConnectsToMainServer && !Connection.IsJwtInitializationDone;

    /// <summary>
    /// Waits until the game has connected or failed to. If <see cref="JwtContainer.ConnectsToMainServer"/> is false, this task never
    /// completes.
    /// </summary>
    /// <returns>True if the game is connected.</returns>
    public static Task<bool> WaitForJwtInitializationAsync() => Connection.Wait();

    public static void OpenNoInternetPopupAndReInitializeJwt()
    {
        ErrorPopup.Show(LocalizationTerms.Clan.Error.NoInternet, isOffline: true);
        ReconnectIfFailed();
    }

    /// <summary>Tries to connect again if the last attempt has failed. The server may be back.</summary>
    public static void ReconnectIfFailed()
    {
        if (Connection is { IsJwtInitializationDone: true, IsJwtSuccessfullyInitialized: false }) Connection.Setup();
    }
}
