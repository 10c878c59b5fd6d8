using Wemble.Host;

namespace Wemble.Shop;

/// <summary>Decides after a failure whether the next gateway takes over.</summary>
public interface ISwitchBehavior
{
    SwitchResult DetermineNextSwitchResult(PaymentProcessError error);
}

public enum SwitchResult { StayCurrent, GoNext }

public sealed class AlwaysGoNextSwitchBehavior : ISwitchBehavior
{
    public SwitchResult DetermineNextSwitchResult(PaymentProcessError error)
    {
        Run.Current.Note("[PaymentSwitch] Applying AlwaysGoNext behavior.");
        return SwitchResult.GoNext;
    }
}

public sealed class AlwaysStayCurrentSwitchBehavior : ISwitchBehavior
{
    public SwitchResult DetermineNextSwitchResult(PaymentProcessError error)
    {
        Run.Current.Note("[PaymentSwitch] Applying AlwaysStayCurrent behavior.");
        return SwitchResult.StayCurrent;
    }
}
