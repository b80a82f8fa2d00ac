namespace Engine.Tests;

public sealed class TemplateCreationTests : TemplateTest
{
    const string Panel = """
        <GiftPanel use="panel" _speed=".5">
          <Set of="title" field="_title"/>
          <Node field="_area" size="100 fill-10"/>
          <Knob field="_close _knobs" use="knob"/>
          <Knob field="_knobs" repeat="2" value="x"/>
        </GiftPanel>
        """;

    public TemplateCreationTests()
    {
        File("shared/panel", """
            <Node>
              <Clip name="Show" of="slot" y="0 40, .2 0"/>
              <Clip name="Hide" y="0 0, .2 100"/>
              <Column name="slot" size="${size|300 400}"><Words name="title"/></Column>
            </Node>
            """);
        File("shared/knob", """<Knob size="${size|50 20}"><Words field="_view" value="$value"/></Knob>""");
        TextTables.Set("test", Language.English, new Dictionary<string, string>
        {
            ["label-gift-panel-title"] = "Gifts", ["label-gift-panel-close"] = "Don't",
        });
    }

    [Fact]
    public void A_template_combines_its_shared_look_its_fields_and_its_labels()
    {
        var node = Make(Panel, Board(640, 1000));
        Assert.Empty(Errors);
        var panel = node.Get<GiftPanel>()!;
        Assert.Equal(.5f, panel.Speed);
        Assert.Equal("Gifts", panel.Title.Value);
        Assert.Equal(["created with Gifts"], panel.Order);
        Assert.Null(panel.Hint);
        Assert.Equal("Don\u2019t", panel.Close.View.Value);
        Assert.Equal(3, panel.Knobs.Length);
        Assert.Same(panel.Close, panel.Knobs[0]);
        Assert.Equal("slot", panel.Close.Node.Parent!.Name);
        Assert.Equal(["Show", "Hide"], panel.Transition.States.Select(s => s.Name));
        Assert.Same(node, panel.Group.Node);
        Assert.Equal(new(300, 400), node.Find("slot")!.Box!.Size);
        Assert.Equal(100, panel.Area.Width);
    }

    [Fact]
    public void A_list_template_can_contain_the_template_of_its_rows()
    {
        var list = Make("""<GiftList><Knob field="_row" use="knob" size="70 30" value="ten"/><Words name="end"/></GiftList>""", Board(640, 1000));
        Assert.Equal(["end"], list.Children.Select(child => child.Name));
        var row = list.Get<GiftList>()!.Row.Create<Knob>(list);
        Assert.Equal(("ten", new Vector2(70, 30)), (row.View.Value, row.Node.Box!.Size));
        Assert.Empty(Errors);

        Make("""<GiftList><Knob field="_row" colour="red"/></GiftList>""", Board(640, 1000));
        Assert.Contains(Errors, fault => fault.Contains("(1): Knob") && fault.Contains("has no \"colour\""));
    }

    [Fact]
    public void All_errors_of_a_template_are_reported_at_once_and_the_rest_works()
    {
        var node = Make("""
            <GiftPanel colour="red">
              <Words field="_title" value="here" active="maybe"/>
              <Gadget name="unknown"/>
              <Node field="_close"/>
              <Node field="_nothing" size="big"/>
              <Node use="missing"/>
              <Node clips="knob" x="a"/>
              <Clip name="Show" of="nobody" y="0 0" then="Nod"/>
            </GiftPanel>
            """);
        string[] expected =
        [
            "(1): GiftPanel with ClipPlayer has no \"colour\"",
            "(2): \"maybe\" is no true or false",
            "(3): no component \"Gadget\"",
            "(4): GiftPanel._close wants a Knob",
            "(5): no component above has a field \"_nothing\"",
            "(5): \"big big\" is no size",
            "(6): no template \"missing\"",
            "(7): \"a\" is no number",
            "(8): no node \"nobody\"",
            "(1): GiftPanel._knobs is empty",
            "(1): GiftPanel._area is empty",
            "(1): no state \"Hide\"",
            "(1): no state \"Nod\"",
        ];
        foreach (var fault in expected) Assert.Contains(Errors, e => e.StartsWith("Prefab/Test.xml" + fault, StringComparison.Ordinal));
        Assert.Equal("here", node.Get<GiftPanel>()!.Title.Value);
    }

    [Fact]
    public void Broken_xml_names_its_line_and_keeps_what_came_before()
    {
        var node = Make("<Node>\n<Words value='a'/>\n<Words value='b'>\n</Node>");
        Assert.StartsWith("Prefab/Test.xml(4): ", Assert.Single(Errors));
        Assert.Equal(["a", "b"], node.All<Words>().Select(w => w.Value));
    }

    [Theory]
    // What stands in the template, then left, bottom, width and height in a parent of 200 x 100.
    [InlineData("box='10 20 30 40'", 10, 40, 30, 40)]
    [InlineData("at='top right' x='-5' y='-6' size='30 40'", 165, 54, 30, 40)]
    [InlineData("size='40' x='3'", 83, 30, 40, 40)]
    [InlineData("size='fill-20 10' at='bottom'", 10, 0, 180, 10)]
    [InlineData("size='fill-20' at='left'", 0, 10, 180, 80)]
    [InlineData("at='right' x='-4' value='abc'", 166, 40, 30, 20)]
    [InlineData("at='top' pivot='.2 0' value='abcd'", 80, 80, 40, 20)]
    [InlineData("size='60 20' at='left' pivot='1 1'", 0, 40, 60, 20)]
    public void Positions_are_measured_from_the_corner_or_side_that_is_named(string place, float left, float bottom, float width, float height)
    {
        var box = Make($"<Words {place}/>", Board(200, 100)).Box!;
        Assert.Empty(Errors);
        var corner = box.Corners()[0];
        Assert.Equal(new(left, bottom, width, height), new Vector4(corner.X + 100, corner.Y + 50, box.Width, box.Height), Near);
    }

    [Fact]
    public void A_canvas_in_the_world_stands_where_its_template_says()
    {
        var canvas = Make("""<Node in="world"><Canvas size="200 100" x="-.7" y="2"/></Node>""").Children[0];
        PendingLayouts.Invalidate(canvas);
        Assert.Equal((new Vector3(-.7f, 2, 0), new Vector2(200, 100)), (canvas.Place.Position, canvas.Box!.Size));
        Assert.Equal(canvas.Place.Position, canvas.Copy().Place.Position);
    }

    static bool Near(Vector4 a, Vector4 b) => Vector4.Distance(a, b) < .001f;

    [Fact]
    public void Content_grows_from_the_edge_it_lies_on_or_from_its_own_pivot()
    {
        var board = Board(200, 100);
        var right = Make("<Words at='right' value='ab'/>", board);
        var own = Make("<Words pivot='0 .5' value='ab'/>", board);
        right.Get<Words>()!.Value = own.Get<Words>()!.Value = "abcd";
        PendingLayouts.Invalidate(right);
        PendingLayouts.Invalidate(own);
        Assert.Equal(new(60, 100), new Vector2(right.Box!.Corners()[0].X, right.Box.Corners()[3].X));
        Assert.Equal(-10, own.Box!.Corners()[0].X);
    }

    [Fact]
    public void A_template_with_a_table_makes_one_template_for_each_row()
    {
        File("Prefab/Cut_{0}", """<Words value="$text of $name" y="${height|7}" in="world"/>""");
        File("Prefab/Cut_{0}.tsv", "name\ttext\theight\nfox\tleap\t3\nowl\tcall\t\n");
        Assert.Equal("leap of fox", Assets.Load<Template>("Prefab/Cut_fox")!.Create<Words>().Value);
        var owl = Assets.Load<Template>("Prefab/Cut_owl")!.Create();
        Assert.Equal(7, owl.Place.LocalPosition.Y);
        Assert.Null(Assets.Load<Template>("Prefab/Cut_cat"));
        Assert.Empty(Errors);
    }

    [Fact]
    public void The_nodes_of_a_scene_find_each_other()
    {
        File("Scene/Town", """
            <Scene>
              <Camera name="eye" layers="Default" size="3" y="2"/>
              <Canvas camera="eye">
                <GiftPanel use="panel">
                  <Set of="title" field="_title"/><Knob field="_close _knobs"><Words field="_view"/></Knob><Node field="_area"/>
                </GiftPanel>
              </Canvas>
              <Node name="street" x="1"><Words x="2"/></Node>
            </Scene>
            """);
        Scenes.Load("Town");
        Loop.Step(.1f);
        Assert.Empty(Errors);
        Assert.Equal(["eye", "Canvas", "street"], Scenes.Active.Roots.Select(n => n.Name));
        Assert.Equal(new(640, 1136), Scenes.Active.Roots[1].Box!.Size);
        var words = Scenes.Active.Roots[2].Below<Words>()!;
        Assert.Null(words.Node.Box);
        Assert.Equal(3, words.Place.Position.X);
    }

    [Fact]
    public void A_copy_takes_over_the_current_state_of_its_original()
    {
        var node = Make(Panel, Board(640, 1000));
        var panel = node.Get<GiftPanel>()!;
        panel.Close.Node.Active = false;
        panel.Area.Width = 40;
        panel.Knobs[1].Node.Destroy();
        var extra = Node.Create("extra", node);
        extra.Place.LocalPosition = new(1, 2, 3);
        extra.Add<Toggle>().Interactable = false;
        var copy = node.Copy(node.Parent).Get<GiftPanel>()!;
        Assert.False(copy.Close.Node.Active);
        Assert.NotSame(panel.Close, copy.Close);
        Assert.Equal(panel.Area.Size, copy.Area.Size);
        Assert.Equal(40, copy.Area.Width);
        Assert.False(copy.Knobs[1].IsAlive());
        var extraCopy = copy.Node.Find("extra")!;
        Assert.Equal(new(1, 2, 3), extraCopy.Place.LocalPosition);
        Assert.False(extraCopy.Get<Toggle>()!.Interactable);
        Assert.Equal(["created with Gifts"], copy.Order);

        var part = panel.Close.Node.Copy(node).Get<Knob>()!;
        Assert.Equal("Don\u2019t", part.View.Value);
        Assert.Empty(Errors);
    }

    [Fact]
    public void A_pool_uses_its_objects_again()
    {
        File("Prefab/Dot", "<Words in='world'/>");
        var parent = Node.Create("parent");
        var pool = new Pool<Words>(Assets.Load<Template>("Prefab/Dot")!, parent);
        var made = 0;
        pool.Created.Subscribe(_ => made++);
        Loop.Run(pool.Preload(5, 2));
        Assert.Equal(5, made);
        Assert.Equal(2, Time.Frame);
        var first = pool.Rent();
        pool.Return(first);
        Assert.False(first.Node.Active);
        Assert.Same(first, pool.Rent());
        Assert.True(first.Node.Active);
        for (var i = 0; i < 5; i++) pool.Rent();
        Assert.Equal(6, made);
    }

    [Fact]
    public void A_template_can_be_loaded_as_its_component()
    {
        File("Prefab/Dot", """
            <GiftPanel>
              <Words field="_title" value="here"/><Node field="_area"/><Knob field="_close _knobs"><Words field="_view"/></Knob>
              <Clip name="Show"/><Clip name="Hide"/>
            </GiftPanel>
            """);
        var model = Assets.Load<GiftPanel>("Prefab/Dot")!;
        Assert.Empty(model.Order);
        Assert.Empty(Scenes.Active.Roots);
        var panel = model.Node.Copy().Get<GiftPanel>()!;
        Assert.Equal(["created with here"], panel.Order);
        Assert.Same(panel.Node, Assert.Single(Scenes.Active.Roots));
        Assert.Empty(Errors);
    }
}
