namespace Wheelhouse.Services;

/// <summary>The country of a place, and how it was found.</summary>
/// <param name="ac">Its code in capitals, as in "LU".</param>
public sealed record AreaCodeGetterResult(int type, string ac)
{
    /// <summary>The place lies within the country's border.</summary>
    public const int RESULT_TYPE_POLYGON = 0;

    /// <summary>The place lies within no known border, and the nearest town is in the country that is named.</summary>
    public const int RESULT_TYPE_NEAR_CITY = 1;
}
