namespace Wheelhouse.Lab.Store;

/// <summary>
/// Where the lab's pages come from: with the program, from one of two servers, or from a developer's folder on the second.
/// </summary>
public enum LabEnvironment { TestEnvironment, ExperienceEnvironment, DevelopmentEnvironment, Developer1, Developer2, Developer3 }
