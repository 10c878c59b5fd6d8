namespace Wemble.Foundation;

/// <summary>
/// The run's shared objects, one property each. Each room adds its properties in a file of its own folder, for example <c>public static
/// PurchaseHandler? PurchaseHandler { get => Shared&lt;Main&gt;.Get&lt;PurchaseHandler&gt;(); set => Shared&lt;Main&gt;.Put(value); }</c>
/// </summary>
public static partial class MainContainer;
