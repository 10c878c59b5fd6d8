namespace Wemble.ContentBuilder;

/// <summary>
/// One side of the dialogue panel, on which one or two people stand. Two people who stay keep their places, whichever of them speaks.
/// </summary>
/// <param name="side">"Left" or "Right", as in the names of the step's fields.</param>
sealed class PanelSide(string side)
{
    Person? main, extra;
    string mood = "", text = "";

    /// <summary>The person on this side who spoke last, or who was spoken to.</summary>
    public Person? Last { get; private set; }

    /// <param name="companion">Who stands beside the speaker.</param>
    /// <param name="textKey">The key of the spoken text. Empty if the person only listens.</param>
    public void Speak(Person speaker, Person? companion, string speakerMood, string textKey)
    {
        bool keepPlaces = companion != null && (companion == main || speaker == extra);
        (main, extra) = keepPlaces ? (companion, speaker) : (speaker, companion);
        Last = speaker;
        mood = speakerMood;
        text = textKey;
    }

    /// <param name="companion">Who stands beside the listener.</param>
    public void Listen(Person? listener, Person? companion, string listenerMood)
    {
        if (listener != null) Speak(listener, listener == companion ? null : companion, listenerMood, "");
        else if (companion != null) Speak(companion, null, listenerMood, "");
        else (main, extra, Last) = (null, null, null);
    }

    public void WriteTo(StepDraft step)
    {
        if (main == null) return;
        step.Set(
            ($"DialogHas{side}Item", true),
            ($"Dialog{side}Text", text),
            ($"{side}DialogueCharacter", main.Code),
            ($"{side}DialogueAnimationName", Last == main ? mood : ""));
        if (extra == null) return;
        step.Set(
            ($"Has{side}Extera", true),
            ($"Is{side}ExtraTalking", Last == extra && text != ""),
            ($"Dialog{side}Extera", extra.Code),
            ($"Dialog{side}ExteraAnimationName", Last == extra ? mood : ""));
    }
}
