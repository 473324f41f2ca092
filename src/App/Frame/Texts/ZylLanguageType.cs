namespace Wheelhouse.Frame;

/// <summary>The application's languages. Their numbers are stored and sent, their names are those of the tables.</summary>
public enum ZylLanguageType { zh, en, ja, zhHant, de, es, ko, fr, ru }
