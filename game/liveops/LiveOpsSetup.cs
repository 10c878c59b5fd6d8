using Wemble.Host;

namespace Wemble.LiveOps;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class LiveOpsSetup
{
    public static void Register(Run run) => run.Get<Templates>().Register<TournamentUsernamePopup>(TournamentUsernamePopup.Path);
}
