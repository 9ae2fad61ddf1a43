using System.Reactive.Disposables;
using Borvane.Client.Ui;
using Borvane.Engine;

namespace Borvane.Tests.Client;

/// <summary>How views find, keep and release their view models.</summary>
public sealed class ViewTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> heard = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_view_finds_the_nearest_view_model_and_keeps_it_active_while_visible()
    {
        var root = new SceneObject("Screen");
        root.Add(new Provider(new("far", heard)));
        var near = root.AddChild("Panel");
        near.Add(new Provider(new("near", heard)));
        var view = near.AddChild("View").Add(new NotedView { Heard = heard });
        Step(() => world.Place(root));
        Assert.Equal(["near on", "shown"], heard);

        heard.Clear();
        Step(() => view.EnableInteraction());
        Step(() => view.EnableInteraction());
        Assert.Equal(["usable", "unusable", "usable"], heard);

        heard.Clear();
        Step(() => view.ViewModel = new("other", heard));
        Assert.Equal(["near off", "hidden", "unusable", "other on", "shown"], heard);

        heard.Clear();
        Step(() => root.Destroy());
        Assert.Equal(["other off", "hidden"], heard);
    }

    [Fact]
    public void A_view_without_a_view_model_is_disabled_and_a_given_one_is_shown_once()
    {
        var lost = Place(new NotedView { Heard = heard });
        Assert.Equal((false, 0), (lost.IsEnabled, heard.Count));

        var given = Place(new NotedView { Heard = heard, ViewModel = new("given", heard) });
        Assert.Equal(["given on", "shown"], heard);

        heard.Clear();
        Step(() => given.DeactivateView());
        Step(() => given.ViewModel = new("next", heard));
        Assert.Equal(["given off", "hidden", "next on", "shown"], heard);
        Assert.True(given.IsActivated);
    }

    [Fact]
    public void A_view_model_is_active_from_its_first_view_to_its_last()
    {
        var shared = new NotedModel("shared", heard);
        var first = shared.Activator.Activate();
        var second = shared.Activator.Activate();
        first.Dispose();
        first.Dispose();
        Assert.Equal(["shared on"], heard);
        Assert.True(shared.Activator.IsActivated.Value);

        second.Dispose();
        Assert.Equal(["shared on", "shared off"], heard);
        Assert.False(shared.Activator.IsActivated.Value);
    }

    [Fact]
    public void A_view_model_that_fails_at_first_can_be_shown_again()
    {
        var failing = new NotedModel("failing", heard);
        var fails = true;
        failing.WhenActivated((CompositeDisposable group) =>
        {
            group.Add(Disposable.Create(() => heard.Add("half undone")));
            if (fails)
                throw new InvalidOperationException();
        });

        Assert.Throws<InvalidOperationException>(() => failing.Activator.Activate());
        Assert.Equal(["failing on", "failing off", "half undone"], heard);

        fails = false;
        heard.Clear();
        failing.Activator.Activate();
        Assert.Equal(["failing on"], heard);
        Assert.True(failing.Activator.IsActivated.Value);
    }

    [Fact]
    public void A_lost_selection_is_restored_in_each_scene()
    {
        for (var scene = 0; scene < 2; scene++)
        {
            var root = new SceneObject("Screen");
            var selection = root.Add(new SelectionService());
            var chosen = root.AddChild("Chosen");
            Step(() => world.Place(root));
            Step(selection.EnableReselection);
            Step(() => world.Selection.Select(chosen));
            Step(() => world.Selection.Select(null));
            Assert.Equal(chosen, world.Selection.Selected);

            Step(root.Destroy);
            Step(() => world.Selection.Select(null));
            Assert.Null(world.Selection.Selected);
        }
    }

    private NotedView Place(NotedView view)
    {
        Step(() => world.Place(new SceneObject("View")).Add(view));
        return view;
    }

    private void Step(Action action)
    {
        world.Run(action);
        world.Step(0.1);
    }

    private sealed class NotedModel : IActivatableViewModel
    {
        public NotedModel(string name, List<string> heard) => this.WhenActivated((CompositeDisposable group) =>
        {
            heard.Add($"{name} on");
            group.Add(Disposable.Create(() => heard.Add($"{name} off")));
        });

        public ViewModelActivator Activator { get; } = new();
    }

    private sealed class Provider(NotedModel viewModel) : ReactiveViewModelProvider<NotedModel>
    {
        public override NotedModel ViewModel => viewModel;
    }

    private sealed class NotedView : ReactiveView<NotedModel>
    {
        public required List<string> Heard { get; init; }

        protected override void Created()
        {
            base.Created();
            WhenActivated(group => Note(group, "shown", "hidden"));
            WhenInteractable(group => Note(group, "usable", "unusable"));
        }

        private void Note(CompositeDisposable group, string begins, string ends)
        {
            Heard.Add(begins);
            group.Add(Disposable.Create(() => Heard.Add(ends)));
        }
    }
}
