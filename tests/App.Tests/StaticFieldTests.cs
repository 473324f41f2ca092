using System.Reflection;
using System.Runtime.CompilerServices;

namespace App.Tests;

/// <summary>A static field that changes is shared by all applications of a process: by tests, and by the players of a battle.</summary>
public sealed class StaticFieldTests
{
    const BindingFlags Statics = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    [Theory]
    [InlineData("Engine"), InlineData("Engine.Text"), InlineData("App"), InlineData("VirtualRobot"), InlineData("LocalServices")]
    public void No_static_field_can_be_assigned(string assembly) => Assert.Empty(
        from type in Assembly.Load(assembly).GetTypes()
        where !IsGenerated(type)
        from field in type.GetFields(Statics)
        where !field.IsLiteral && !field.IsInitOnly && !field.IsDefined(typeof(ThreadStaticAttribute))
        select $"{type.FullName}.{field.Name}: make it readonly, or a part of the application");

    /// <summary>The compiler caches lambdas in static fields.</summary>
    static bool IsGenerated(Type type) => type.IsDefined(typeof(CompilerGeneratedAttribute)) || type.Name.StartsWith('<');
}
