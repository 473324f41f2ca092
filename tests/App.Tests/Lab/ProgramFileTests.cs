/*
 * Pins down the file format of a program: its bytes, its sign, the names read from its Python and
 * what counts as invalid. Programs are built in memory and encrypted with a fixed key and vector,
 * or read back from their markup. Files that exist elsewhere depend on these results, so a changed
 * expectation here means a changed format.
 */
using System.Security.Cryptography;
using App.Tests.Frame;
using Wheelhouse.Accounts;
using Wheelhouse.Lab.Store;

namespace App.Tests.Lab;

public sealed class ProgramFileTests : FrameTest
{
    const string Key = "0123456789abcdef", Vector = "fedcba9876543210";

    [Fact]
    public void A_program_is_written_byte_for_byte_as_robots_and_other_installations_expect_it()
    {
        // Written before Start, so that the application begins with it.
        File.WriteAllText(PathOf("configuration.json"), """{ "ProgramSign": "abcd1234" }""");
        Start();
        var program = new ZylScratchProject
        {
            Title = "Walk",
            CodeType = DspCodeType.Python,
            CreatDate = "2025/01/02",
            GuidNum = "00112233445566778899aabbccddeeff",
            PythonCode = "global variable_a\nglobal list_b\nprint(1)\n",
            ScratchDescription = "<xml></xml>",
            ModifyTime = "01/02/2025 03:04:05",
        };
        program.SaveWithAesEncrypt(PathOf("walk.dsp"), Key, Vector);
        byte[] file = File.ReadAllBytes(PathOf("walk.dsp"));
        // AES pads the 499 bytes to 512, and Base64 makes 684 characters of them.
        Assert.Equal(("438acc4879f1d5bf", 499, 684), (program.Sign, program.RawContent.Length, file.Length));
        Assert.Equal("e8d94cf32d231af02f4ef6ea9a73cdb752971a10202450f7c8b234b827a54b7b", Convert.ToHexStringLower(SHA256.HashData(file)));

        // Setting this field renews ModifyTime but leaves the sign alone.
        program.AppMinVersion = "1.0";
        Assert.Equal("438acc4879f1d5bf", program.Sign);
        Assert.NotEqual("01/02/2025 03:04:05", program.ModifyTime);
    }

    /// <summary>
    /// "]]&gt;" would end a CDATA section early, so it has to survive the way through the markup.
    /// XML can't hold most control characters or U+FFFF; these are dropped, while tab, line feed
    /// and the surrogate pair of the emoji stay.
    /// </summary>
    [Theory]
    [InlineData("a[b[0]]>3 ]]>]]>", "a[b[0]]>3 ]]>]]>")]
    [InlineData("x\u0001\u001b = '😀'\uFFFF\n\t", "x = '😀'\n\t")]
    public void Any_text_comes_back_from_the_markup_with_the_same_sign(string typed, string kept)
    {
        var program = new ZylScratchProject { PythonCode = typed, Title = typed };
        var read = new ZylScratchProject(program.RawContent);
        read.RegenerateSign();
        Assert.Equal((kept, kept, program.Sign), (read.PythonCode, read.Title, read.Sign));
    }

    [Fact]
    public void Names_are_those_after_global_sorted_and_each_once()
    {
        var program = new ZylScratchProject
        {
            PythonCode =
                "global variable_b\n  global variable_a\nglobal list_x\nglobal variable_b\nglobal variable_c, d\nglobal variable_e",
        };
        // The whole rest of the line is the name, so "variable_c, d" is one. variable_e is missing
        // because no line break follows it.
        Assert.Equal(["variable_a", "variable_b", "variable_c, d"], program.VariableList);
        Assert.Equal(["list_x"], program.ArrayList);
        program.PythonCode = "";
        Assert.Empty(program.VariableList.Concat(program.ArrayList));
        program.PythonCode = string.Concat(Enumerable.Repeat("global variable ", 200_000));   // a stranger's, which took minutes
        Assert.Empty(program.VariableList);
    }

    [Fact]
    public void What_is_no_program_is_invalid()
    {
        // Nesting this deep could overflow the stack of a recursive reader, which would end the
        // whole test process instead of failing one test.
        string deep = $"<zyl>{string.Concat(Enumerable.Repeat("<a>", 100_000))}{string.Concat(Enumerable.Repeat("</a>", 100_000))}</zyl>";
        string[] markups = ["", "<zyl>", "<other/>", """<!DOCTYPE zyl [<!ENTITY a "b">]><zyl>&a;</zyl>""", deep];
        // Each markup is properly encrypted, so it gets past decryption and is refused for its
        // content. The constructor must not throw but leave IsValid false.
        Assert.All(markups, markup =>
            Assert.False(new ZylScratchProject(AESCrypt.encryptAES(markup, Key, Vector, toHexCode: false), Key, Vector).IsValid));
        ExpectErrors("AESDecrypt Failed", "mRoot is null");
        // This text already fails at decryption, which logs both expected lines and leaves the
        // title empty.
        Assert.Equal("", new ZylScratchProject("no Base64", Key, Vector).Title);
    }
}
