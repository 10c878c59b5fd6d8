namespace Wemble.Foundation;

/// <summary>
/// The run's shared objects, one property each. Each room adds its properties in a file of its own folder: <c>public static MetaInventory
/// MetaInventory { get => Shared&lt;Main&gt;.Get&lt;MetaInventory&gt;()!; set => Shared&lt;Main&gt;.Put(value); }</c>
/// </summary>
public static partial class MainContainer;
