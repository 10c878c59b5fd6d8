namespace Wemble.ContentBuilder;

/// <summary>
/// One side of the dialogue panel, on which one or two people stand. Two people who stay keep their places, whichever of them speaks.
/// </summary>
/// <param name="side">"Left" or "Right", as in the names of the step's fields.</param>
sealed class PanelSide(string side)
{
    /// <summary>The people at the two places of this side. The main one is nearer to the middle of the panel.</summary>
    Person? main, extra;
    string mood = "", textKey = "";  // those of the active person

    /// <summary>The person on this side who speaks or listens. The other one only stands beside them.</summary>
    public Person? ActivePerson { get; private set; }

    /// <summary>Lets a person speak on this side. Everybody else but the companion leaves it.</summary>
    /// <param name="companion">Who stands beside the speaker.</param>
    /// <param name="spokenTextKey">Empty if the person only listens.</param>
    public void Speak(Person speaker, Person? companion, string speakerMood, string spokenTextKey)
    {
        bool keepPlaces = companion != null && (companion == main || speaker == extra);
        (main, extra) = keepPlaces ? (companion, speaker) : (speaker, companion);
        ActivePerson = speaker;
        mood = speakerMood;
        textKey = spokenTextKey;
    }

    /// <summary>Shows who listens on this side. If there is neither a listener nor a companion, the side gets empty.</summary>
    /// <param name="companion">Who stands beside the listener.</param>
    public void Listen(Person? listener, Person? companion, string listenerMood)
    {
        var person = listener ?? companion;
        if (person == null) (main, extra, ActivePerson) = (null, null, null);
        else Speak(person, person == companion ? null : companion, listenerMood, spokenTextKey: "");
    }

    /// <summary>Writes who stands on this side into a step. The misspelt names are those of the game's data.</summary>
    public void WriteTo(StepDraft step)
    {
        if (main == null) return;
        step.Set(
            ($"DialogHas{side}Item", true),
            ($"Dialog{side}Text", textKey),
            ($"{side}DialogueCharacter", main.Code),
            ($"{side}DialogueAnimationName", ActivePerson == main ? mood : ""));
        if (extra == null) return;
        step.Set(
            ($"Has{side}Extera", true),
            ($"Is{side}ExtraTalking", ActivePerson == extra && textKey != ""),
            ($"Dialog{side}Extera", extra.Code),
            ($"Dialog{side}ExteraAnimationName", ActivePerson == extra ? mood : ""));
    }
}
