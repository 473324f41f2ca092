using System.Globalization;

namespace Wheelhouse.Frame;

/// <summary>Reads values that are stored as text beside the name of their type.</summary>
public static class DataTool
{
    /// <summary>Gives the node the value, and returns it.</summary>
    public static BaseData ParsingFormat(string format, string value, BaseData data)
    {
        data.Value = Parse(format, value);
        return data;
    }

    /// <summary>Gives the node a child of that name and value, and returns the child.</summary>
    public static BaseData ParsingFormat(string name, string format, string value, BaseData data) =>
        data.CreatChildData(name, Parse(format, value));

    static object Parse(string format, string value) => Convert.ChangeType(value, TypeOf(format), CultureInfo.InvariantCulture);

    static TypeCode TypeOf(string format) => format switch
    {
        "System.SByte" or "sbyte" => TypeCode.SByte,
        "System.Byte" or "byte" => TypeCode.Byte,
        "System.Char" or "char" => TypeCode.Char,
        "System.Boolean" or "bool" => TypeCode.Boolean,
        "System.Single" or "float" => TypeCode.Single,
        "System.Double" or "double" => TypeCode.Double,
        "System.Decimal" or "decimal" => TypeCode.Decimal,
        "System.Int32" or "int" => TypeCode.Int32,
        "System.Int16" or "short" => TypeCode.Int16,
        "System.Int64" or "long" => TypeCode.Int64,
        "System.UInt32" or "uint" => TypeCode.UInt32,
        "System.UInt16" or "ushort" => TypeCode.UInt16,
        "System.UInt64" or "ulong" => TypeCode.UInt64,
        "System.String" or "string" => TypeCode.String,
        _ => throw new ArgumentException($"无法解析当前的数据格式：{format}"),
    };
}
