/*
 * Checks how CSV text becomes rows and cells, how the bytes of a file tell its encoding, and how
 * the two loaders turn a table into a tree of BaseData. The files are written to the test's folder
 * first, because the loaders take a path.
 */
using System.Text;
using Wheelhouse.Frame;

namespace App.Tests.Frame;

public class CSVToolTests : FrameTest
{
    /// <summary>
    /// Only \r\n outside quotes ends a row. A last row without it counts when it ends in a cell
    /// with text, as "x,y" does, but "x," is dropped.
    /// </summary>
    [Theory]
    [InlineData("", "")]
    [InlineData("a,\"b,c\",\"d\"\"e\"\r\n", "a|b,c|d\"e")]
    [InlineData("a,\"b\r\nc\"\r\nd,\r\n", "a|b\r\nc;d|")]
    [InlineData("a,b\r\nx,y", "a|b;x|y")]
    [InlineData("a,b\r\nx,", "a|b")]
    [InlineData("a,b\nc\rd", "a|b\nc\rd")]
    public void Rows_and_cells(string text, string expected) =>
        Assert.Equal(expected, string.Join(';', CSVTool.GetDataList(text).Select(row => string.Join('|', row))));

    [Fact]
    public void A_table_is_read_as_UTF8_or_else_as_GBK()
    {
        const string table = "key,zh,en\r\nmenu_quit,退出,Quit,extra\r\n,nobody,\r\n";
        var gbk = CodePagesEncodingProvider.Instance.GetEncoding(936)!;
        foreach (byte[] bytes in new[] { Encoding.UTF8.GetBytes(table), gbk.GetBytes(table) })
        {
            // The log is compared as a whole, so the warnings of the first encoding must not
            // remain for the second.
            Log.Clear();
            File.WriteAllBytes(PathOf("zh.csv"), bytes);
            var data = new BaseData("LanguagesData", "");
            CSVTool.LoadCsv2WithPath(data, PathOf("zh.csv"));
            Assert.Equal("退出", data.FindChild("menu-quit", "zh")!.Value);
            Assert.Equal("Quit", data.FindChild("menu-quit", "en")!.Value);
            // The row with an empty key adds no child, and the underscore of menu_quit has become
            // a hyphen.
            Assert.Equal("menu-quit", Assert.Single(data.Children).Value);
            Assert.Equal(["Warning: 数据有错:表头长度:3 数据项长度:4", "Warning: 数据有错的内容:extra"], Log);
        }
        // Cutting one byte ends the text inside a character, which has to fail instead of loading
        // damaged text.
        File.WriteAllBytes(PathOf("zh.csv"), Encoding.UTF8.GetBytes("key,zh\r\na,退")[..^1]);
        Assert.Throws<InvalidDataException>(() => CSVTool.LoadCsv2WithPath(new("LanguagesData", ""), PathOf("zh.csv")));
    }

    /// <summary>
    /// A byte order mark outweighs what follows: 80 alone gives none, but after EFBBBF it is still
    /// utf-8.
    /// </summary>
    [Theory]
    [InlineData("", "utf-8"), InlineData("41E98080", "utf-8"), InlineData("EFBBBF80", "utf-8")]
    [InlineData("FEFF0041", "utf-16BE"), InlineData("FFFE4100", "utf-16"), InlineData("CDCBB3F6", "none"), InlineData("80", "none")]
    public void The_encoding_is_told_by_the_bytes(string bytes, string expected) =>
        Assert.Equal(expected, StringHelpers.GetFileEncodeType(Convert.FromHexString(bytes)));

    [Fact]
    public void A_typed_table_gives_each_cell_the_type_of_its_column()
    {
        var data = new BaseData("Table", null);
        CSVTool.LoadCsv1WithPath(data, PathOf("Guns.csv"));
        Assert.Null(data.Value);
        File.WriteAllText(PathOf("Guns.csv"), "id,name,speed\r\nuint,string,float\r\n7,Beads,1.5\r\n8,,2\r\n");
        CSVTool.LoadCsv1WithPath(data, PathOf("Guns.csv"));
        Assert.Equal("Guns", data.Value);
        // The first cell is the value of the row's node and the others are its children, so the
        // row goes before them.
        var nodes = data.Children.SelectMany(row => row.Children.Prepend(row));
        Assert.Equal([7u, "Beads", 1.5f, 8u, "", 2f], nodes.Select(node => node.Value));
    }
}
