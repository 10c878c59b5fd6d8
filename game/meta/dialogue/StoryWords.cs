using Wemble.Ui;

namespace Wemble.Meta;

static class StoryWords
{
    /// <summary>
    /// Translates a term of the story into the player's language, and fills in the names of the player and the cat. Without a term the text
    /// is empty.
    /// </summary>
    public static string Of(string? term) => string.IsNullOrEmpty(term) ? "" : NameReplacer.ReplaceNames(TranslationUtil.Get(term));
}
