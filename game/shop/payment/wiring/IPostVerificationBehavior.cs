namespace Wemble.Shop;

public interface IPostVerificationBehavior
{
    PostVerificationStatus ProcessVerification(VerificationStatus status);
}

public enum PostVerificationStatus { ContinuePurchase, CancelPurchase }

public sealed class DefaultPostVerificationBehavior : IPostVerificationBehavior
{
    public PostVerificationStatus ProcessVerification(VerificationStatus status) =>
        status == VerificationStatus.VerificationSuccessFull ? PostVerificationStatus.ContinuePurchase : PostVerificationStatus.CancelPurchase;
}
