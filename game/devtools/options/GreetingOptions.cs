/*
 * Asks for the popups that greet the player on the map, to test how they are queued. Each option
 * passes a popup name to Request, which reads IsForced and either opens the popup through the live
 * wrapper or leaves a request for later.
 */
using System.ComponentModel;
using Wemble.Meta;

namespace Wemble.DevTools;

[Category("Testing Popup Priority Manager")]
sealed class GreetingOptions
{
    /// <summary>
    /// Read at the moment of a request, so switching it afterwards doesn't change requests already
    /// made.
    /// </summary>
    [Option("On: greetings of this group open at once. Off: they open at the next entry of the map.")]
    public bool IsForced { get; set; }

    [Option("Opens the welcome-back gift at the next entry of the map, or now if IsForced is on.", OptionPlace.Map)]
    public void Request_WelcomeBack() => Request(PopupName.Welcomeback);

    [Option("Opens the daily gift at the next entry of the map, or now if IsForced is on.", OptionPlace.Map)]
    public void Request_DailyReward() => Request(PopupName.DailyReward);

    [Option("Opens the list of the day's tasks at the next entry of the map, or now if IsForced is on.", OptionPlace.Map)]
    public void Request_TaskManager() => Request(PopupName.TaskManagerPopup);

    [Option("Opens the question for a rating at the next entry of the map, or now if IsForced is on.", OptionPlace.Map)]
    public void Request_RateUs() => Request(PopupName.RateUs);

    [Option("Opens the ranking of the champions' contest at the next entry of the map, or now if IsForced is on.", OptionPlace.Map)]
    public void Request_Tournament() => Request(PopupName.Tournament);

    [Option("Opens the invitation to the champions' contest at the next entry of the map, or now if IsForced is on.", OptionPlace.Map)]
    public void Request_TournamentStart() => Request(PopupName.StartTournament);

    [Option("Opens the dialog with the hearts at the next entry of the map, or now if IsForced is on.", OptionPlace.Map)]
    public void Request_Heart() => Request(PopupName.Heart);

    /// <summary>
    /// The name depends on the same switch as the path in Request: the new bank goes with the
    /// forced path, the full one with the waiting path.
    /// </summary>
    [Option("Opens the full piggy bank at the next entry of the map, or the new piggy bank now if IsForced is on.", OptionPlace.Map)]
    public void Request_PiggyBank() => Request(IsForced ? PopupName.PiggyBankNew : PopupName.PiggyBankFull);

    /// <summary>
    /// The forced path needs the map's wrapper object and takes the name as text. The other path is
    /// a static call that needs no such object.
    /// </summary>
    void Request(PopupName name)
    {
        if (IsForced) MetaContainer.MetaPopupWrapper!.AddPopupForced($"{name}");
        else MetaPopupWrapper.RequestToShowPopup(name);
    }
}
