using System.ComponentModel;
using Wemble.Meta;

namespace Wemble.DevTools;

[Category("Testing Popup Priority Manager")]
sealed class GreetingOptions
{
    [Option("A requested greeting is shown now, before all others.")]
    public bool IsForced { get; set; }

    [Option("Queues the welcome back for the next entry of the map; shows it now if IsForced.", OptionPlace.Map)]
    public void Request_WelcomeBack() => Request(PopupName.Welcomeback);

    [Option("Queues the daily gift for the next entry of the map; shows it now if IsForced.", OptionPlace.Map)]
    public void Request_DailyReward() => Request(PopupName.DailyReward);

    [Option("Queues the day's tasks for the next entry of the map; shows it now if IsForced.", OptionPlace.Map)]
    public void Request_TaskManager() => Request(PopupName.TaskManagerPopup);

    [Option("Queues the question for a rating for the next entry of the map; shows it now if IsForced.", OptionPlace.Map)]
    public void Request_RateUs() => Request(PopupName.RateUs);

    [Option("Queues the champions' table for the next entry of the map; shows it now if IsForced.", OptionPlace.Map)]
    public void Request_Tournament() => Request(PopupName.Tournament);

    [Option("Queues the champions' invitation for the next entry of the map; shows it now if IsForced.", OptionPlace.Map)]
    public void Request_TournamentStart() => Request(PopupName.StartTournament);

    [Option("Queues the hearts for the next entry of the map; shows it now if IsForced.", OptionPlace.Map)]
    public void Request_Heart() => Request(PopupName.Heart);

    [Option("Queues the full piggy bank for the next entry; shows the new one now if IsForced.", OptionPlace.Map)]
    public void Request_PiggyBank() => Request(IsForced ? PopupName.PiggyBankNew : PopupName.PiggyBankFull);

    void Request(PopupName name)
    {
        if (IsForced) MetaContainer.MetaPopupWrapper!.AddPopupForced($"{name}");
        else MetaPopupWrapper.RequestToShowPopup(name);
    }
}
