using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp;
using Microsoft.CodeAnalysis.Text;
using Ostra.Data.Generator;

namespace Ostra.Data.Generation;

public sealed class TableGeneratorTests
{
    const string MasterHead = "category\ttable\tdivisions\tposition\tcolumn\ttype\tinterfaces\tnote\n";
    const string Bank = "bank\tbank_rank\t0\t0\tid\tINTEGER\tIEntity,IMasterEntity\t\nbank\tbank_rank\t0\t1\tname\tTEXT\t\t\n";
    const string Word = "bank\tbank_word\t0\t0\tid\tINTEGER\tIEntity,IMasterEntity\t\n";

    sealed class TextFile(string name, string text) : AdditionalText
    {
        public override string Path => "/schema/" + name;
        public override SourceText GetText(CancellationToken cancellation = default) => SourceText.From(text);
    }

    static readonly CSharpCompilation Program = CSharpCompilation.Create("x", [CSharpSyntaxTree.ParseText("class A;")]);

    static GeneratorDriver Start(params AdditionalText[] files) => CSharpGeneratorDriver.Create(
        [new TableGenerator().AsSourceGenerator()], files,
        driverOptions: new(IncrementalGeneratorOutputKind.None, trackIncrementalGeneratorSteps: true)).RunGenerators(Program);

    static string[] Regenerated(GeneratorDriver driver) => driver.GetRunResult().Results[0].TrackedOutputSteps.Values.SelectMany(steps => steps)
        .Where(step => step.Outputs.Any(output => output.Reason is IncrementalStepRunReason.New or IncrementalStepRunReason.Modified))
        .SelectMany(step => step.Inputs.Select(input => input.Source.Outputs[input.OutputIndex].Value is Table table ? table.Name : "all")).ToArray();

    [Fact]
    public void Only_tables_that_changed_are_generated_again()
    {
        var master = new TextFile("master.tsv", MasterHead + Bank + Word);
        var driver = Start(master);
        Assert.Equal(["all", "bank_rank", "bank_word"], Regenerated(driver).Order());

        driver = driver.RunGenerators(Program.AddSyntaxTrees(CSharpSyntaxTree.ParseText("class B;")));
        Assert.Empty(Regenerated(driver));

        // Another line in one table moves the other one down without changing it.
        var longer = new TextFile("master.tsv", MasterHead + Bank + "bank\tbank_rank\t0\t2\tprice\tREAL\t\t\n" + Word);
        driver = driver.ReplaceAdditionalText(master, longer).RunGenerators(Program);
        Assert.Equal(["all", "bank_rank"], Regenerated(driver).Order());
    }

    [Theory]
    [InlineData(Bank + "bank\tbank_rank\t0\t2\tprice\tMONEY\t\t\n", 3, "unknown type")]
    [InlineData(Bank + "bank\tbank_rank\t0\t3\tprice\tREAL\t\t\n", 3, "position 3")]
    [InlineData(Bank + "bank\tbank_rank\t0\t2\tname\tREAL\t\t\n", 3, "declared twice")]
    [InlineData(Bank + Word + Bank, 4, "declared twice")]
    [InlineData(Bank + "bank\tbank_rank\n", 3, "2 cells instead of 8")]
    [InlineData("map\tmap\t5\t0\tid\tINTEGER\tIEntity\t\n", 1, "no column gives the division")]
    [InlineData("bank\tbank_rank\t0\t0\tname\tTEXT\tIEntity\t\n", 1, "does not begin with id")]
    public void A_wrong_declaration_is_reported_with_its_line(string tables, int line, string text)
    {
        var problems = Start(new TextFile("master.tsv", MasterHead + tables)).GetRunResult().Diagnostics;
        var place = Assert.Single(problems, problem => problem.GetMessage().Contains(text)).Location.GetLineSpan();
        Assert.Equal(("/schema/master.tsv", line), (place.Path, place.StartLinePosition.Line));
    }

    [Fact]
    public void A_category_with_an_unknown_table_is_reported()
    {
        var categories = new TextFile("categories.tsv", "key\n\nbank\tBankMasterContainer\tbank_rank,bank_bone\t\n");
        var problems = Start(new TextFile("master.tsv", MasterHead + Bank), categories).GetRunResult().Diagnostics;
        Assert.Equal(2, Assert.Single(problems).Location.GetLineSpan().StartLinePosition.Line);
    }
}
