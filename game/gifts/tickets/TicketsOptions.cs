using System.ComponentModel;
using Wemble.Host;

namespace Wemble.Gifts;

sealed class TicketsOptions(Run run)
{
    const string Group = "Adverts";

    [Category(Group)] public void EarnTicket() => run.Get<RewardVideoLogic>().SeeVideoFinished();
    [Category(Group)] public void EndTicketWait() => RewardVideoPref.LastVideoFinishedTime = run.Clock.Now.AddDays(-1);
    [Category(Group)] public void ClearTickets() => run.Get<RewardVideoLogic>().ClearCurrentData();
}
