namespace Wemble.Ui;

/// <summary>
/// The game's texts in the player's language. The chosen language is saved. It also sets the direction of reading.
/// </summary>
public sealed class Localization
{
    public const string WemblePersian = "Wemble-Persian", WembleEnglish = "Wemble-English";

    const string LanguageKey = "language";  // SAVE: the key of the chosen language

    readonly Run run;
    readonly Prefs prefs;
    Dictionary<string, string>? texts;

    public Localization(Run run)
    {
        this.run = run;
        prefs = run.Get<Prefs>();
        SetReadingDirection();
    }

    /// <summary>Raised when the player has chosen another language.</summary>
    public event Action Changed = () => { };

    /// <summary>The player's language, such as <see cref="WembleEnglish"/>. Persian if none is saved.</summary>
    public string Language
    {
        get
        {
            string stored = prefs.Text(LanguageKey);
            bool isKnown = stored.Contains("Persian", StringComparison.Ordinal) || stored.Contains("English", StringComparison.Ordinal);
            return isKnown ? stored : WemblePersian;
        }
        set
        {
            if (value == prefs.Text(LanguageKey)) return;
            prefs.Set(LanguageKey, value);
            prefs.Save();
            texts = null;
            SetReadingDirection();
            Changed();
        }
    }

    /// <summary>
    /// Sets the language if none is saved yet. From then on the game stays in this language, even if the language of the system changes.
    /// </summary>
    public void SetDefaultLanguage(string language)
    {
        if (!prefs.Has(LanguageKey)) Language = language;
    }

    public bool IsPersian => Language.Contains("Persian", StringComparison.Ordinal);
    public bool IsEnglish => Language.Contains("English", StringComparison.Ordinal);

    void SetReadingDirection() => run.Get<Reading>().RightToLeft = IsPersian;

    Dictionary<string, string> Texts =>
        texts ??= new(run.Get<Assets>().Load<Dictionary<string, string>>(IsEnglish ? "texts/en" : "texts/fa")!);

    public bool Has(string term) => Texts.ContainsKey(term);

    /// <summary>The text of a term. If there is none, the term itself is returned, so that players never see an empty button.</summary>
    public string Get(string term)
    {
        if (Texts.TryGetValue(term, out string? text)) return text;
        run.Report(new KeyNotFoundException($"There is no text '{term}'. Add it to content/texts."), "the texts");
        Texts[term] = term;  // so that the missing text is reported only once
        return term;
    }
}
