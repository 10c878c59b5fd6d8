namespace Wemble.ContentBuilder;

/// <summary>One side of the dialogue panel from line to line. Two who stay there keep their places, whichever of them speaks.</summary>
/// <param name="side">As the step's fields spell it.</param>
sealed class PanelSide(string side)
{
    Person? main, extra;
    string mood = "", text = "";

    /// <summary>Who spoke here last, or was spoken to.</summary>
    public Person? Last { get; private set; }

    public void Speak(Person speaker, Person? companion, string feeling, string term)
    {
        bool swaps = companion != null && (companion == main || speaker == extra);
        (main, extra) = swaps ? (companion, speaker) : (speaker, companion);
        (Last, mood, text) = (speaker, feeling, term);
    }

    public void Listen(Person? listener, Person? beside, string feeling)
    {
        if ((listener ?? beside) is { } first) Speak(first, first == beside ? null : beside, feeling, "");
        else (main, extra, Last) = (null, null, null);
    }

    public void WriteTo(Beat beat)
    {
        if (main == null) return;
        beat.Set(($"DialogHas{side}Item", true), ($"Dialog{side}Text", text), ($"{side}DialogueCharacter", main.Code),
            ($"{side}DialogueAnimationName", Last == main ? mood : ""));
        if (extra == null) return;
        beat.Set(($"Has{side}Extera", true), ($"Is{side}ExtraTalking", Last == extra && text != ""), ($"Dialog{side}Extera", extra.Code),
            ($"Dialog{side}ExteraAnimationName", Last == extra ? mood : ""));
    }
}
