namespace Wemble.ContentBuilder;

/// <summary>
/// One side of the dialogue panel, on which one or two people stand. Two people who stay keep their places, whichever of them speaks.
/// </summary>
/// <param name="side">"Left" or "Right", as in the names of the step's fields.</param>
sealed class PanelSide(string side)
{
    Person? main, extra;
    string mood = "", text = "";

    /// <summary>The person on this side who speaks or listens. The other one only stands beside them.</summary>
    public Person? ActivePerson { get; private set; }

    /// <summary>Lets a person speak on this side. Everybody else but the companion leaves it.</summary>
    /// <param name="companion">Who stands beside the speaker.</param>
    /// <param name="textKey">The key of the spoken text. Empty if the person only listens.</param>
    public void Speak(Person speaker, Person? companion, string speakerMood, string textKey)
    {
        bool keepPlaces = companion != null && (companion == main || speaker == extra);
        (main, extra) = keepPlaces ? (companion, speaker) : (speaker, companion);
        ActivePerson = speaker;
        mood = speakerMood;
        text = textKey;
    }

    /// <summary>Shows who listens on this side. If there is neither a listener nor a companion, the side gets empty.</summary>
    /// <param name="companion">Who stands beside the listener.</param>
    public void Listen(Person? listener, Person? companion, string listenerMood)
    {
        if (listener != null) Speak(listener, listener == companion ? null : companion, listenerMood, "");
        else if (companion != null) Speak(companion, null, listenerMood, "");
        else (main, extra, ActivePerson) = (null, null, null);
    }

    /// <summary>Writes who stands on this side into a step. The misspelt names are those of the game's data.</summary>
    public void WriteTo(StepDraft step)
    {
        if (main == null) return;
        // Two people can stand on this side. Only the one who speaks or listens shows the mood.
        step.Set(
            ($"DialogHas{side}Item", true),
            ($"Dialog{side}Text", text),
            ($"{side}DialogueCharacter", main.Code),
            ($"{side}DialogueAnimationName", ActivePerson == main ? mood : ""));
        if (extra == null) return;
        step.Set(
            ($"Has{side}Extera", true),
            ($"Is{side}ExtraTalking", ActivePerson == extra && text != ""),
            ($"Dialog{side}Extera", extra.Code),
            ($"Dialog{side}ExteraAnimationName", ActivePerson == extra ? mood : ""));
    }
}
