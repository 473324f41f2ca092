using Newtonsoft.Json;

namespace Wheelhouse.Bridge;

/// <summary>How noisy each Wi-Fi channel is.</summary>
public sealed class ZylWiFiSNRParamValue : ZylParamValue
{
    [JsonProperty] public List<ZylWiFiSNR> channels = [];
}

/// <summary>How far the signal stands above the noise of one channel.</summary>
public sealed class ZylWiFiSNR
{
    public int channel, value;
}

/// <summary>The Wi-Fi channels that the robot may use.</summary>
public sealed class ZylWiFiChannelsParamValue : ZylParamValue
{
    [JsonProperty] public List<int> channels = [];
}

/// <summary>Who chooses the robot's Wi-Fi channel: the robot, or the user.</summary>
public enum ZylWiFiChannelSelectionMode { Auto, Manual }

/// <summary>How noisy the frequencies of the radio link are.</summary>
public sealed class ZylSDRSNRParamValue : ZylParamValue
{
    [JsonProperty] public List<int> value = [];
}

/// <summary>The country whose radio rules hold.</summary>
public sealed class ZylCountryCodeParamValue : ZylParamValue
{
    [JsonProperty] public string? countryCode;
    [JsonProperty] public bool isSupport5G;
}
