using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Tells the player about failed requests.</summary>
public static class ClanErrorUtilities
{
    const int BadRequest = 400, MaxLengthInDialog = 160;

    public static string ExtractErrorMessage(ClanFailureResponse failure)
    {
        string? reasonOfServer = failure.ClientForbiddenActionError?.LocalizedMessage;
        if (reasonOfServer != null) return reasonOfServer;
        if (failure.IsUnsaved) return LocalizationTerms.Save.Full.Title;  // "Can't save": the request wasn't sent because of that
        if (failure.StatusCode == BadRequest) return LocalizationTerms.Clan.Error.Shared.BadRequestError;
        return LocalizationTerms.Clan.Error.Shared.ServerErrorEncountered;
    }

    /// <summary>Sends a request while a waiting dialog is shown. If it fails, an error dialog opens after that.</summary>
    /// <returns>Whether the request has succeeded.</returns>
    public static async Task<bool> TrySend(Func<Task<ClanFailureResponse?>> request)
    {
        var failure = await Waiting.For(request);
        if (failure == null) return true;
        string message = ClanWords.Plain(ExtractErrorMessage(failure), MaxLengthInDialog);
        OpenErrorConfirmPopup(message, isOffline: failure.IsOutcomeUnknown);  // without a clear reply, the connection may be the reason
        return false;
    }

    public static void OpenErrorConfirmPopup(string message, bool isOffline) => ErrorPopup.Show(message, isOffline);

    /// <param name="over">The message rises above this part.</param>
    public static void ShowAnimatedError(ClanFailureResponse failure, Component over) =>
        ClanAnimatedErrorText.Show(ExtractErrorMessage(failure), over);
}
