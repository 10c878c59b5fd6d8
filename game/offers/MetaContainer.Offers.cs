using Wemble.Offers;

namespace Wemble.Meta;

public static partial class MetaContainer
{
    public static SOController? SpecialOfferController { get => Shared<Map>.Get<SOController>(); set => Shared<Map>.Put(value); }
}
