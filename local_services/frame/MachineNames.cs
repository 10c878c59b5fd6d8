using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using System.Security.Cryptography.X509Certificates;

namespace Wemble.LocalServices;

/// <summary>By what names other machines reach this one.</summary>
static class MachineNames
{
    /// <param name="listening">"0.0.0.0" takes callers from everywhere, but nobody can call it.</param>
    /// <param name="certificate">Games refuse a server whose certificate has another name than the one they called.</param>
    public static IEnumerable<Uri> For(Uri listening, X509Certificate2? certificate)
    {
        string[] names = IPAddress.TryParse(listening.Host.Trim('[', ']'), out var host) && (host.Equals(IPAddress.Any) || host.Equals(IPAddress.IPv6Any)) ? OfThisMachine() : [listening.Host];
        if (certificate != null) names = [.. names.Where(name => certificate.MatchesHostname(name)).DefaultIfEmpty(certificate.GetNameInfo(X509NameType.DnsName, forIssuer: false))];
        return names.Select(name => new UriBuilder(listening) { Host = name }.Uri);
    }

    /// <summary>First the network that leads on: others may be those of virtual machines.</summary>
    static string[] OfThisMachine() =>
    [
        .. from network in NetworkInterface.GetAllNetworkInterfaces()
           where network.OperationalStatus == OperationalStatus.Up && network.NetworkInterfaceType != NetworkInterfaceType.Loopback
           let about = network.GetIPProperties()
           orderby about.GatewayAddresses.Count == 0
           from own in about.UnicastAddresses
           where own.Address.AddressFamily == AddressFamily.InterNetwork
           select own.Address.ToString(),
        Dns.GetHostName(),
    ];
}
