namespace Wemble.Ui;

/// <summary>
/// The texts of the game in the player's language. The choice is remembered; it also sets the direction of reading.
/// </summary>
public sealed class Localization
{
    public const string WemblePersian = "Wemble-Persian", WembleEnglish = "Wemble-English";

    // SAVE: the name under which the choice is kept.
    const string LanguageKey = "language";

    readonly Run run;
    readonly Prefs prefs;
    Dictionary<string, string>? texts;

    public Localization(Run run)
    {
        this.run = run;
        prefs = run.Get<Prefs>();
        SetDirection();
    }

    public event Action Changed = () => { };

    public string Language
    {
        get => prefs.Text(LanguageKey) is var stored && (stored.Contains("Persian", StringComparison.Ordinal) || stored.Contains("English", StringComparison.Ordinal)) ? stored : WemblePersian;
        set
        {
            if (value == prefs.Text(LanguageKey)) return;
            prefs.Set(LanguageKey, value);
            prefs.Save();
            texts = null;
            SetDirection();
            Changed();
        }
    }

    /// <summary>For a player who has chosen none. From then on it is theirs, whatever becomes of the system's.</summary>
    public void SetInitialLanguage(string language)
    {
        if (!prefs.Has(LanguageKey)) Language = language;
    }

    public bool IsPersian => Language.Contains("Persian", StringComparison.Ordinal);
    public bool IsEnglish => Language.Contains("English", StringComparison.Ordinal);

    void SetDirection() => run.Get<Reading>().RightToLeft = IsPersian;

    Dictionary<string, string> Texts => texts ??= new(run.Get<Assets>().Load<Dictionary<string, string>>(IsEnglish ? "texts/en" : "texts/fa")!);

    public bool Has(string term) => Texts.ContainsKey(term);

    /// <summary>The text of a term now; the term itself where there is none, so that players never see an empty button.</summary>
    public string Get(string term)
    {
        if (Texts.TryGetValue(term, out string? text)) return text;
        run.Report(new KeyNotFoundException($"There is no text '{term}'. Add it to content/texts."), "the texts");
        return Texts[term] = term;
    }
}
