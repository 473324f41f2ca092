using System.Text.RegularExpressions;
using Engine.Tests;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace App.Tests;

/// <summary>Reads in the sources with which types each event is sent, and which types its handlers take.</summary>
sealed class EventShapes
{
    /// <summary>A handler that names its types takes at most so many values.</summary>
    const int MostTyped = 5;

    readonly List<Use> sent = [], heard = [];
    readonly CSharpCompilation program;

    /// <param name="more">C# of its own beside the application's, to see whether faults in it are found.</param>
    public EventShapes(string more = "")
    {
        var options = new CSharpParseOptions(LanguageVersion.Preview);
        string source = Path.Combine(Repository.Folder, "src", "App");
        string[] imports = ["", ".Collections.Generic", ".IO", ".Linq", ".Net.Http", ".Threading", ".Threading.Tasks"];
        string head = string.Concat(imports.Select(name => $"global using System{name};"));
        SyntaxTree[] trees =
        [
            CSharpSyntaxTree.ParseText(head, options), CSharpSyntaxTree.ParseText(more, options),
            .. Directory.EnumerateFiles(source, "*.cs", SearchOption.AllDirectories)
                .Where(file => !Regex.IsMatch(file, @"[/\\](obj|bin|Build)[/\\]"))
                .Select(file => CSharpSyntaxTree.ParseText(File.ReadAllText(file), options, Path.GetRelativePath(source, file))),
        ];
        var libraries = ((string)AppContext.GetData("TRUSTED_PLATFORM_ASSEMBLIES")!).Split(Path.PathSeparator)
            .Where(file => Path.GetFileName(file) is not ("App.dll" or "App.Tests.dll"));
        program = CSharpCompilation.Create("events", trees, libraries.Select(file => MetadataReference.CreateFromFile(file)),
            new(OutputKind.DynamicallyLinkedLibrary, allowUnsafe: true));
        foreach (var tree in trees.Where(tree => Regex.IsMatch(tree.ToString(), @"\b(SendEvent|Register|Bus)\(")))
            Read(tree, program.GetSemanticModel(tree));
    }

    /// <summary>Each handler that would get a value of another type, and each that could name its types and does not.</summary>
    public IEnumerable<string> Faults() =>
        from handler in heard
        let senders = sent.Where(use => use.Event == handler.Event).ToArray()
        from fault in handler.Types is null
            ? Loose(handler, senders).Concat(Dropped(handler, senders))
            : senders.Select(sender => Clash(handler, sender)).OfType<string>()
        select $"{handler.Place}: {handler.Event} {fault}";

    /// <summary>How many sends and handlers were understood.</summary>
    public (int Sent, int Heard) Count => (sent.Count, heard.Count);

    static IEnumerable<string> Loose(Use handler, Use[] senders)
    {
        if (Array.Exists(senders, sender => sender.HasMore || sender.Types!.Length > MostTyped)) yield break;
        string[] shapes =
            [.. senders.Select(sender => string.Join(", ", sender.Types!.Select(type => type?.ToDisplayString() ?? "null"))).Distinct()];
        if (shapes.Length == 1) yield return $"always comes with ({shapes[0]}), so its handler can name these types";
    }

    /// <summary>What a handler that picks its values by patterns would pass over.</summary>
    static IEnumerable<string> Dropped(Use handler, Use[] senders) =>
        from sender in senders
        where handler.Patterns is [_, ..] patterns && !patterns.Any(pattern => Matches(pattern, sender))
        select $"has no pattern for what {sender.Place} sends";

    static bool Matches(Pattern pattern, Use sender)
    {
        var (front, back) = (pattern.Front, pattern.Back);
        var types = sender.Types!;
        if (!sender.HasMore && (back is null ? types.Length != front.Length : types.Length < front.Length + back.Length)) return false;
        bool begins = front.Zip(types).All(static pair => pair.First is null || Fits(pair.First, pair.Second));
        return begins && (sender.HasMore || back is null
            || back.Zip(types.TakeLast(back.Length)).All(static pair => pair.First is null || Fits(pair.First, pair.Second)));
    }

    static string? Clash(Use handler, Use sender)
    {
        for (int i = 0; i < handler.Types!.Length; i++)
        {
            if (i >= sender.Types!.Length && sender.HasMore) break;
            var (taken, given) = (handler.Types[i]!, i < sender.Types.Length ? sender.Types[i] : null);
            if (!Fits(taken, given)) return $"takes {taken} at {i}, but {sender.Place} sends {given?.ToDisplayString() ?? "nothing"}";
        }
        return null;
    }

    /// <summary>Values come as objects, so nothing but the very type fits a value type; null fits what can be null.</summary>
    static bool Fits(ITypeSymbol taken, ITypeSymbol? given)
    {
        bool canBeNull = taken.IsReferenceType || taken.OriginalDefinition.SpecialType == SpecialType.System_Nullable_T;
        if (given is null) return canBeNull;
        if (given.SpecialType == SpecialType.System_Object || given is ITypeParameterSymbol) return true;   // only the run can tell
        (taken, given) = (Plain(taken), Plain(given));
        return SymbolEqualityComparer.Default.Equals(taken, given) || taken.SpecialType == SpecialType.System_Object
            || given.AllInterfaces.Contains(taken, SymbolEqualityComparer.Default)
            || Bases(given).Contains(taken, SymbolEqualityComparer.Default)
            || Bases(taken).Contains(given, SymbolEqualityComparer.Default);
    }

    static ITypeSymbol Plain(ITypeSymbol type) =>
        type is INamedTypeSymbol { OriginalDefinition.SpecialType: SpecialType.System_Nullable_T } nullable
            ? nullable.TypeArguments[0]
            : type;

    static IEnumerable<ITypeSymbol> Bases(ITypeSymbol type)
    {
        for (var parent = type.BaseType; parent is not null; parent = parent.BaseType) yield return parent;
    }

    void Read(SyntaxTree tree, SemanticModel model)
    {
        foreach (var call in tree.GetRoot().DescendantNodes().OfType<InvocationExpressionSyntax>())
        {
            var arguments = call.ArgumentList.Arguments;
            if (Name(call) is not ("SendEvent" or "Register" or "Bus") || arguments.Count == 0) continue;
            if (model.GetSymbolInfo(arguments[0].Expression).Symbol is not IFieldSymbol { ContainingType.TypeKind: TypeKind.Enum } key)
                continue;
            string place = $"{tree.FilePath}:{tree.GetLineSpan(call.Span).StartLinePosition.Line + 1}";
            if (Name(call) == "SendEvent")
            {
                var parts = arguments.Skip(1).Select(part => part.Expression).ToArray();
                bool hasMore = false;
                if (parts is [CollectionExpressionSyntax list])
                {
                    parts =
                    [
                        .. list.Elements.TakeWhile(part => part is ExpressionElementSyntax)
                            .Select(part => ((ExpressionElementSyntax)part).Expression),
                    ];
                    hasMore = parts.Length < list.Elements.Count;
                }
                ITypeSymbol?[] types = [.. parts.Select(part => model.GetTypeInfo(part).Type)];
                if (types is not [IArrayTypeSymbol { ElementType.SpecialType: SpecialType.System_Object }])
                    sent.Add(new($"{key}", place, types, hasMore));
            }
            else if (arguments is [_, { Expression: not InvocationExpressionSyntax }]
                && model.GetSymbolInfo(arguments[1].Expression) is var found
                && (found.Symbol ?? found.CandidateSymbols.FirstOrDefault()) is IMethodSymbol handler)
            {
                var types = handler.Parameters.Select(part => part.Type).ToArray();
                bool takesAny = types is [IArrayTypeSymbol { ElementType.SpecialType: SpecialType.System_Object }];
                heard.Add(new($"{key}", place, takesAny ? null : types) { Patterns = takesAny ? Patterns(handler) : [] });
            }
        }
    }

    /// <summary>The patterns by which a handler looks at the list of its values; none where it reads them in another way.</summary>
    Pattern[] Patterns(IMethodSymbol handler)
    {
        if (handler.DeclaringSyntaxReferences is not [var declared]) return [];
        var code = declared.GetSyntax();
        var model = program.GetSemanticModel(code.SyntaxTree);
        bool IsList(ExpressionSyntax? read) =>
            read is IdentifierNameSyntax name && name.Identifier.Text == handler.Parameters[0].Name;
        return
        [
            .. code.DescendantNodes().OfType<ListPatternSyntax>().Where(list => IsList(
                list.Ancestors().SkipWhile(static part => part is PatternSyntax or CasePatternSwitchLabelSyntax or SwitchSectionSyntax
                    or SwitchExpressionArmSyntax).First() switch
                {
                    // One of two ways on takes whatever else comes
                    IsPatternExpressionSyntax { Parent: not ConditionalExpressionSyntax } test => test.Expression,
                    SwitchStatementSyntax choice => choice.Expression,
                    SwitchExpressionSyntax choice => choice.GoverningExpression,
                    _ => null,
                })).Select(list =>
                {
                    int rest = list.Patterns.IndexOf(static part => part is SlicePatternSyntax);
                    ITypeSymbol?[] types = [.. list.Patterns.Select(part => TypeOf(part, model))];
                    return rest < 0 ? new Pattern(types, null) : new Pattern(types[..rest], types[(rest + 1)..]);
                }),
        ];
    }

    /// <summary>The type that a part of a list has to have; null for any.</summary>
    static ITypeSymbol? TypeOf(PatternSyntax part, SemanticModel model) => part switch
    {
        DeclarationPatternSyntax declared => model.GetTypeInfo(declared.Type).Type,
        ConstantPatternSyntax { Expression: var constant } => model.GetTypeInfo(constant).Type,
        RecursivePatternSyntax { Type: { } type } => model.GetTypeInfo(type).Type,
        _ => null,
    };

    static string Name(InvocationExpressionSyntax call) => call.Expression switch
    {
        MemberAccessExpressionSyntax member => member.Name.Identifier.Text,
        SimpleNameSyntax name => name.Identifier.Text,
        _ => "",
    };

    /// <param name="Types">Null for a handler that takes whatever comes.</param>
    /// <param name="HasMore">Whether other values follow that only the run knows.</param>
    sealed record Use(string Event, string Place, ITypeSymbol?[]? Types, bool HasMore = false)
    {
        /// <summary>Those by which such a handler chooses.</summary>
        public Pattern[] Patterns { get; init; } = [];
    }

    /// <param name="Front">The types at the beginning, null for any.</param>
    /// <param name="Back">The types at the end, with anything in between; null where nothing else may come.</param>
    sealed record Pattern(ITypeSymbol?[] Front, ITypeSymbol?[]? Back);
}
