using Wemble.Ui;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static InboxManager InboxManager => Run.Current.Get<InboxManager>();
}
