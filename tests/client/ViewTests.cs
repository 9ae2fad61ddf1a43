using System.Reactive.Disposables;
using Borvane.Client.Ui;
using Borvane.Engine;

namespace Borvane.Tests.Client;

/// <summary>How views find, keep and release their view models.</summary>
public sealed class ViewTests : IDisposable
{
    private readonly World world = new();
    private readonly List<string> events = [];

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_view_finds_the_nearest_view_model_and_keeps_it_active_while_visible()
    {
        var root = new SceneObject("Screen");
        root.Add(new Provider(new("far", events)));
        var near = root.AddChild("Panel");
        near.Add(new Provider(new("near", events)));
        var view = near.AddChild("View").Add(new RecordedView { Events = events });
        Step(() => world.Place(root));
        Assert.Equal(["near on", "shown"], events);

        events.Clear();
        Step(() => view.EnableInteraction());
        Step(() => view.EnableInteraction());
        Assert.Equal(["usable", "unusable", "usable"], events);

        events.Clear();
        Step(() => view.ViewModel = new("other", events));
        Assert.Equal(["near off", "hidden", "unusable", "other on", "shown"], events);

        events.Clear();
        Step(() => root.Destroy());
        Assert.Equal(["other off", "hidden"], events);
    }

    [Fact]
    public void A_view_without_a_view_model_is_disabled_and_an_assigned_view_model_is_shown_once()
    {
        var lost = Place(new RecordedView { Events = events });
        Assert.Equal((false, 0), (lost.IsEnabled, events.Count));

        var given = Place(new RecordedView { Events = events, ViewModel = new("given", events) });
        Assert.Equal(["given on", "shown"], events);

        events.Clear();
        Step(() => given.DeactivateView());
        Step(() => given.ViewModel = new("next", events));
        Assert.Equal(["given off", "hidden", "next on", "shown"], events);
        Assert.True(given.IsActivated);
    }

    [Fact]
    public void A_view_model_is_active_from_its_first_view_to_its_last()
    {
        var shared = new RecordedViewModel("shared", events);
        var first = shared.Activator.Activate();
        var second = shared.Activator.Activate();
        first.Dispose();
        first.Dispose();
        Assert.Equal(["shared on"], events);
        Assert.True(shared.Activator.IsActivated.Value);

        second.Dispose();
        Assert.Equal(["shared on", "shared off"], events);
        Assert.False(shared.Activator.IsActivated.Value);
    }

    [Fact]
    public void A_view_model_that_fails_at_first_can_be_shown_again()
    {
        var failing = new RecordedViewModel("failing", events);
        var fails = true;
        failing.WhenActivated((CompositeDisposable group) =>
        {
            group.Add(Disposable.Create(() => events.Add("half undone")));
            if (fails)
                throw new InvalidOperationException();
        });

        Assert.Throws<InvalidOperationException>(() => failing.Activator.Activate());
        Assert.Equal(["failing on", "failing off", "half undone"], events);

        fails = false;
        events.Clear();
        failing.Activator.Activate();
        Assert.Equal(["failing on"], events);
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

    private RecordedView Place(RecordedView view)
    {
        Step(() => world.Place(new SceneObject("View")).Add(view));
        return view;
    }

    private void Step(Action action)
    {
        world.Run(action);
        world.Step(0.1);
    }

    private sealed class RecordedViewModel : IActivatableViewModel
    {
        public RecordedViewModel(string name, List<string> events) => this.WhenActivated((CompositeDisposable group) =>
        {
            events.Add($"{name} on");
            group.Add(Disposable.Create(() => events.Add($"{name} off")));
        });

        public ViewModelActivator Activator { get; } = new();
    }

    private sealed class Provider(RecordedViewModel viewModel) : ReactiveViewModelProvider<RecordedViewModel>
    {
        public override RecordedViewModel ViewModel => viewModel;
    }

    private sealed class RecordedView : ReactiveView<RecordedViewModel>
    {
        public required List<string> Events { get; init; }

        protected override void Created()
        {
            base.Created();
            WhenActivated(group => Record(group, "shown", "hidden"));
            WhenInteractable(group => Record(group, "usable", "unusable"));
        }

        private void Record(CompositeDisposable group, string begins, string ends)
        {
            Events.Add(begins);
            group.Add(Disposable.Create(() => Events.Add(ends)));
        }
    }
}
