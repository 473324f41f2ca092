namespace Wheelhouse.Services;

/// <summary>Who named this machine's country. One further up is trusted more.</summary>
public enum ZylCountryCodeSource { Custom, GPS, SIMCard, Network, LocalCache, Unknown }
