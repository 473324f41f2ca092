namespace Wheelhouse.Services;

/// <summary>What became of a posted form.</summary>
public enum ZylHttpError { None, NetworkError, HttpError, ServerError, RequestCanceled, Unknown }
