using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>Prepares numbers, and texts that other players have written, for showing them.</summary>
static class ClanWords
{
    public const int MaxNameLength = 32;

    /// <summary>
    /// Removes emojis. Residents (computer players) send the key of a text instead of the text itself, so the text is looked up first.
    /// </summary>
    public static string WithoutEmojis(string text) => StringUtility.RemoveEmojis(ServerWords.ToShownText(text));

    /// <summary>Prepares a name that becomes a part of a sentence.</summary>
    public static string Name(string name) => Plain(ServerWords.ToShownText(name), MaxNameLength);

    /// <summary>
    /// Shortens a text and replaces angle brackets. Needed for dialogs that are also used elsewhere: their labels interpret tags such as
    /// "&lt;b&gt;", and have no maximum length.
    /// </summary>
    public static string Plain(string text, int maxLength)
    {
        string clean = TextFromOthers.Clean(text).Replace('<', '‹').Replace('>', '›');
        return clean.Length <= maxLength ? clean : TextFromOthers.Clean(clean[..maxLength]) + "…";
    }

    /// <summary>
    /// Marks a sentence as right-to-left or left-to-right, as the player's language is. Otherwise a name in another script at its beginning
    /// would change the order of the words.
    /// </summary>
    public static string InReadingOrder(string sentence) => (TranslationUtil.IsRTL() ? '\u200F' : '\u200E') + sentence;

    public static string OutOf(int count, int max) => PersianUtil.ToLocalizeNumbers($"{count}/{max}");
    public static string Members(int count) => OutOf(count, ClanConfig.Teams.MaxMembersCount);

    public static string TeamType(bool isPrivate) =>
        isPrivate ? LocalizationTerms.Clan.Tabs.CreateTeam.TeamType.Private : LocalizationTerms.Clan.Tabs.CreateTeam.TeamType.Public;
}
