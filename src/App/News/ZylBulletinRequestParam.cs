namespace Wheelhouse.News;

/// <summary>The body of a request for notices: who asks, and for which groups of them.</summary>
sealed record ZylBulletinRequestParam(string app_name, string env, string? user_id, string device_uuid, string country,
    string platform, string platform_version, string app_version, string? extra, string[] namespaces);
