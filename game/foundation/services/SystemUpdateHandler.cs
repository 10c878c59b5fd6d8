namespace Wemble.Foundation;

/// <summary>On a scene: its systems hear of changes only while it stands.</summary>
public sealed class SystemUpdateHandler : Component
{
    readonly ISystemsUpdateManagementService updates = DependencyInjector.Instance!.GetDependency<ISystemsUpdateManagementService>()!;

    protected override void Created() => updates.ResumeUpdatingSystems();
    protected override void Destroyed() => updates.PauseUpdatingSystems();
}
