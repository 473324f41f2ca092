/*
 * Lists the types that a type depends on, by reflection and by reading the IL of its methods. Of
 * collects the base type, interfaces, fields, methods and constructors, and adds the members that
 * NamedInBody finds in the code. TypesIn turns each member into the types of its signature, and
 * Unwrap takes these apart into their elements and type arguments.
 */
using System.Reflection;
using System.Reflection.Emit;

namespace App.Tests;

/// <summary>Finds the types that a compiled type names. Constants and enum values leave no trace there, being copied in.</summary>
static class TypeUsage
{
    /// <summary>
    /// DeclaredOnly leaves inherited members to the type that declares them.
    /// </summary>
    const BindingFlags Declared =
        BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>
    /// Keyed by the signed 16-bit value of an opcode: ldfld is 0x7B, while the two-byte ceq,
    /// 0xFE01, is -511. The lookup in NamedInBody must cast in the same way.
    /// </summary>
    static readonly Dictionary<short, OperandType> operands =
        typeof(OpCodes).GetFields().Select(field => (OpCode)field.GetValue(null)!).ToDictionary(op => op.Value, op => op.OperandType);

    public static IEnumerable<Type> Of(Type type)
    {
        MethodBase[] methods = [.. type.GetMethods(Declared), .. type.GetConstructors(Declared)];
        MemberInfo?[] members =
            [type.BaseType, .. type.GetInterfaces(), .. type.GetFields(Declared), .. methods, .. methods.SelectMany(NamedInBody)];
        return members.SelectMany(TypesIn).SelectMany(Unwrap).Distinct();
    }

    static IEnumerable<Type> TypesIn(MemberInfo? member) => member switch
    {
        Type type => [type],
        FieldInfo field => [field.DeclaringType!, field.FieldType],
        MethodBase method =>
        [
            method.DeclaringType!, .. method.GetParameters().Select(parameter => parameter.ParameterType),
            .. method is MethodInfo info ? info.GetGenericArguments().Append(info.ReturnType) : [],
        ],
        _ => [],
    };

    /// <summary>
    /// Arrays, references and pointers give way to their element. Dictionary&lt;string, Foo[]&gt;
    /// yields string, Foo and the constructed dictionary itself.
    /// </summary>
    static IEnumerable<Type> Unwrap(Type type) =>
        type.IsGenericParameter ? []
        : type.HasElementType ? Unwrap(type.GetElementType()!)
        : type.GenericTypeArguments.SelectMany(Unwrap).Append(type);

    static IEnumerable<MemberInfo?> NamedInBody(MethodBase method)
    {
        // Abstract methods have no body and yield nothing.
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        Type[] typeArguments = method.DeclaringType!.GetGenericArguments();
        // Constructors are never generic, and asking one for generic arguments throws.
        Type[] methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : [];
        for (int at = 0; at < code.Length;)
        {
            short op = code[at++];
            var operand = operands[op == 0xFE ? (short)(0xFE00 | code[at++]) : op];
            if (operand is OperandType.InlineField or OperandType.InlineMethod or OperandType.InlineType or OperandType.InlineTok)
                yield return method.Module.ResolveMember(BitConverter.ToInt32(code, at), typeArguments, methodArguments);
            // The step must match the operand exactly, or its bytes would be read as opcodes. A
            // switch holds a count and then four bytes per target: three targets take 16.
            at += operand switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, at),
                _ => 4,
            };
        }
    }
}
