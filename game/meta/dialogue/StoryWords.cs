using Wemble.Ui;

namespace Wemble.Meta;

static class StoryWords
{
    /// <summary>A term of the story in the player's language, with their own and the cat's name filled in. No term: no words.</summary>
    public static string Of(string? term) => string.IsNullOrEmpty(term) ? "" : NameReplacer.ReplaceNames(TranslationUtil.Get(term));
}
