using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>How a failure is told.</summary>
public static class ClanErrorUtilities
{
    const int BadRequest = 400, LongestInADialog = 160;

    public static string ExtractErrorMessage(ClanFailureResponse failure) => failure.ClientForbiddenActionError?.LocalizedMessage
        ?? (failure.IsUnsaved ? LocalizationTerms.Save.Full.Title : failure.StatusCode == BadRequest ? LocalizationTerms.Clan.Error.Shared.BadRequestError : LocalizationTerms.Clan.Error.Shared.ServerErrorEncountered);

    /// <summary>Behind the waiting dialog; a failure is told when that has gone.</summary>
    public static async Task<bool> Succeeds(Func<Task<ClanFailureResponse?>> call)
    {
        if (await Waiting.For(call) is not { } failure) return true;
        OpenErrorConfirmPopup(ClanWords.Plain(ExtractErrorMessage(failure), LongestInADialog), isOffline: !failure.IsRefusal);
        return false;
    }

    public static void OpenErrorConfirmPopup(string words, bool isOffline) => ErrorPopup.Show(words, isOffline);

    public static void ShowAnimatedError(ClanFailureResponse failure, Component over) => ClanAnimatedErrorText.Show(ExtractErrorMessage(failure), over);
}
