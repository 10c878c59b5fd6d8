using Wemble.Online;
using Wemble.Ui;

namespace Wemble.Clan;

/// <summary>What others wrote, and numbers, on their way to a label.</summary>
static class ClanWords
{
    public const int LongestName = 32;

    /// <summary>A resident's term is resolved first: cleaning and cutting would break it.</summary>
    public static string WithoutEmojis(string text) => StringUtility.RemoveEmojis(ServerWords.Shown(text));

    /// <summary>A name that goes into a sentence.</summary>
    public static string Name(string name) => Plain(WithoutEmojis(name), LongestName);

    /// <summary>For the shared dialogs, whose labels read marks and grow with their words.</summary>
    public static string Plain(string text, int most)
    {
        string clean = TextFromOthers.Clean(text).Replace('<', '‹').Replace('>', '›');
        return clean.Length <= most ? clean : TextFromOthers.Clean(clean[..most]) + "…";
    }

    /// <summary>For a sentence that may begin with a name in another script.</summary>
    public static string InReadingOrder(string sentence) => (TranslationUtil.IsRTL() ? '\u200F' : '\u200E') + sentence;

    public static string OutOf(int count, int most) => PersianUtil.ToLocalizeNumbers($"{count}/{most}");
    public static string Members(int count) => OutOf(count, ClanConfig.Teams.MaxMembersCount);

    public static string TeamType(bool isPrivate) => isPrivate ? LocalizationTerms.Clan.Tabs.CreateTeam.TeamType.Private : LocalizationTerms.Clan.Tabs.CreateTeam.TeamType.Public;
}
