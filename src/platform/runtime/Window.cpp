#include "platform/runtime/Window.h"

#include <SDL.h>
#include <malloc.h>

#include <algorithm>
#include <chrono>
#include <optional>
#include <thread>

namespace runtime {

namespace {

[[noreturn]] void fail(const std::string& what) {
  throw std::runtime_error(what + ": " + SDL_GetError());
}

uint32_t keyCode(const SDL_Keysym& pressed) {
  const SDL_Keycode key = pressed.sym;
  if (key >= 'a' && key <= 'z') return key - 'a' + 'A';
  const bool isForeignLetter = key >= 128 && !(key & SDLK_SCANCODE_MASK);
  if (isForeignLetter && pressed.scancode >= SDL_SCANCODE_A && pressed.scancode <= SDL_SCANCODE_Z)
    return pressed.scancode - SDL_SCANCODE_A + 'A';
  if (key >= SDLK_F1 && key <= SDLK_F12) return 112 + (key - SDLK_F1);
  switch (key) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
      return keys::BACK;
    case SDLK_MENU:
    case SDLK_APPLICATION:
      return keys::MENU;
    case SDLK_AC_SEARCH:
      return keys::SEARCH;
    case SDLK_KP_ENTER:
      return keys::ENTER;
    case SDLK_END:
      return keys::END;
    case SDLK_HOME:
      return keys::HOME;
    case SDLK_LEFT:
      return keys::LEFT;
    case SDLK_UP:
      return keys::UP;
    case SDLK_RIGHT:
      return keys::RIGHT;
    case SDLK_DOWN:
      return keys::DOWN;
    case SDLK_DELETE:
      return keys::DELETE;
    default:
      return key < 127 ? key : 0;
  }
}

/// By how much a window must shrink to stand whole on the screen, title bar included.
double fitOf(const Window::Settings& settings) {
  constexpr double TITLE_BAR = 40;
  SDL_Rect screen;
  const bool drawsOnScreen = std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen";
  if (!drawsOnScreen || SDL_GetDisplayUsableBounds(0, &screen) != 0) return 1;
  return std::min({1.0, static_cast<double>(screen.w) / settings.width,
                   (screen.h - TITLE_BAR) / settings.height});
}

/// A graphics driver may take megabytes from the heap in each frame and free them again. Left to
/// itself the heap hands them back to the system each time, and every page must be faulted in anew.
void keepFreedMemory() {
  constexpr int32_t MEGABYTE = 1 << 20;
  mallopt(M_TRIM_THRESHOLD, 64 * MEGABYTE);
  // With one limit set by hand the other no longer grows by itself.
  mallopt(M_MMAP_THRESHOLD, 32 * MEGABYTE);
}

}  // namespace

struct Window::Impl {
  SDL_Window* window = nullptr;
  SDL_GLContext context = nullptr;
  std::vector<InputEvent> input;
  std::vector<std::optional<SDL_FingerID>> fingers;  ///< by pointer - 1
  std::unique_ptr<UrlInbox> inbox;
  SDL_Cursor* hand = nullptr;  ///< made when it is first shown
  bool showsHand = false;
  std::chrono::steady_clock::time_point nextFrame;

  ~Impl() {
    if (hand) SDL_FreeCursor(hand);
    if (context) SDL_GL_DeleteContext(context);
    if (window) SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }

  void createContext() {
    context = SDL_GL_CreateContext(window);
    if (!context) fail("no OpenGL ES 3.0 context");
    // The frame rate is kept by waitForNextFrame().
    SDL_GL_SetSwapInterval(0);
  }

  int32_t pointerOf(SDL_FingerID finger) {
    auto place = std::ranges::find(fingers, finger);
    if (place == fingers.end()) place = std::ranges::find(fingers, std::optional<SDL_FingerID>());
    if (place == fingers.end()) place = fingers.emplace(fingers.end());
    *place = finger;
    return static_cast<int32_t>(place - fingers.begin()) + 1;
  }

  /// Pixels for each unit in which SDL tells positions in the window.
  double density() const {
    int points = 0, pixels = 0;
    SDL_GetWindowSize(window, &points, nullptr);
    SDL_GL_GetDrawableSize(window, &pixels, nullptr);
    return points > 0 ? static_cast<double>(pixels) / points : 1;
  }

  void addMouse(InputEvent::Type type, int32_t x, int32_t y) {
    input.push_back({.type = type, .x = x * density(), .y = y * density()});
  }
  void addFinger(InputEvent::Type type, const SDL_TouchFingerEvent& finger) {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(window, &width, &height);
    const int32_t pointer = pointerOf(finger.fingerId);
    if (type == InputEvent::POINTER_UP) fingers[pointer - 1].reset();
    input.push_back(
        {.type = type, .pointer = pointer, .x = finger.x * width, .y = finger.y * height});
  }
  void addKey(InputEvent::Type type, const SDL_Keysym& key) {
    if (!keyCode(key)) return;
    input.push_back({.type = type,
                     .key = keyCode(key),
                     .shift = (key.mod & KMOD_SHIFT) != 0,
                     .ctrl = (key.mod & KMOD_CTRL) != 0});
  }
  void addText(InputEvent::Type type, const char* text) {
    input.push_back({.type = type, .text = text});
  }
  void addWindowEvent(Uint8 event) {
    if (event == SDL_WINDOWEVENT_LEAVE) input.push_back({InputEvent::POINTER_LEFT});
    // When another window lay over this one, what it showed is gone, as after a change of size.
    if (event == SDL_WINDOWEVENT_SIZE_CHANGED || event == SDL_WINDOWEVENT_EXPOSED)
      input.push_back({InputEvent::RESIZED});
    if (event == SDL_WINDOWEVENT_FOCUS_GAINED) input.push_back({InputEvent::ACTIVATED});
    if (event == SDL_WINDOWEVENT_FOCUS_LOST) input.push_back({InputEvent::DEACTIVATED});
  }

  void add(const SDL_Event& event) {
    switch (event.type) {
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        if (event.button.button != SDL_BUTTON_LEFT) return;
        return addMouse(
            event.type == SDL_MOUSEBUTTONDOWN ? InputEvent::POINTER_DOWN : InputEvent::POINTER_UP,
            event.button.x, event.button.y);
      case SDL_MOUSEMOTION:
        return addMouse(event.motion.state & SDL_BUTTON_LMASK ? InputEvent::POINTER_MOVE
                                                              : InputEvent::POINTER_HOVER,
                        event.motion.x, event.motion.y);
      case SDL_MOUSEWHEEL:
        addMouse(InputEvent::WHEEL, event.wheel.mouseX, event.wheel.mouseY);
        input.back().wheel = event.wheel.preciseY;
        return;
      case SDL_FINGERDOWN:
        return addFinger(InputEvent::POINTER_DOWN, event.tfinger);
      case SDL_FINGERMOTION:
        return addFinger(InputEvent::POINTER_MOVE, event.tfinger);
      case SDL_FINGERUP:
        return addFinger(InputEvent::POINTER_UP, event.tfinger);
      case SDL_KEYDOWN:
        return addKey(InputEvent::KEY_DOWN, event.key.keysym);
      case SDL_KEYUP:
        return addKey(InputEvent::KEY_UP, event.key.keysym);
      case SDL_TEXTINPUT:
        return addText(InputEvent::TEXT, event.text.text);
      case SDL_TEXTEDITING:
        return addText(InputEvent::TEXT_EDIT, event.edit.text);
      case SDL_TEXTEDITING_EXT:
        addText(InputEvent::TEXT_EDIT, event.editExt.text);
        return SDL_free(event.editExt.text);
      case SDL_WINDOWEVENT:
        return addWindowEvent(event.window.event);
      case SDL_RENDER_DEVICE_RESET:
        return input.push_back({InputEvent::CONTEXT_RENEWED});
      case SDL_QUIT:
        return input.push_back({InputEvent::QUIT});
    }
  }
};

Window::Window(const Settings& settings) : impl_(std::make_unique<Impl>()) {
  keepFreedMemory();
  // Mouse and fingers each tell of themselves only.
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
  // Without it, of a long word that is being composed only the end arrives.
  SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("no display");
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
  const double fit = fitOf(settings);
  impl_->window = SDL_CreateWindow(
      settings.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
      static_cast<int>(settings.width * fit), static_cast<int>(settings.height * fit),
      SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | (settings.visible ? 0 : SDL_WINDOW_HIDDEN));
  if (!impl_->window) fail("no window");
  impl_->createContext();
  // SDL begins with text entry switched on where there is a keyboard.
  SDL_StopTextInput();
}

Window::~Window() = default;

int32_t Window::width() const {
  int width = 0;
  SDL_GL_GetDrawableSize(impl_->window, &width, nullptr);
  return width;
}
int32_t Window::height() const {
  int height = 0;
  SDL_GL_GetDrawableSize(impl_->window, nullptr, &height);
  return height;
}

bool Window::isVisible() const {
  return !(SDL_GetWindowFlags(impl_->window) & SDL_WINDOW_HIDDEN);
}

void Window::setOrientation(const std::string& orientation) {
  if (orientation_ == orientation) return;
  orientation_ = orientation;
  if (onOrientation) onOrientation(orientation_);
}

std::vector<InputEvent> Window::takeInput() {
  SDL_Event event;
  while (SDL_PollEvent(&event)) impl_->add(event);
  if (impl_->inbox) {
    for (std::string& url : impl_->inbox->take()) {
      SDL_RaiseWindow(impl_->window);
      if (!url.empty()) push({.type = InputEvent::OPENED_URL, .text = std::move(url)});
    }
  }
  return std::exchange(impl_->input, {});
}

void Window::push(InputEvent event) {
  impl_->input.push_back(std::move(event));
}

void Window::receiveUrls(std::unique_ptr<UrlInbox> inbox) {
  impl_->inbox = std::move(inbox);
}

void Window::startTextInput(double x, double y, double width, double height) {
  const double density = impl_->density();
  const SDL_Rect area = {static_cast<int>(x / density), static_cast<int>(y / density),
                         static_cast<int>(width / density), static_cast<int>(height / density)};
  SDL_SetTextInputRect(&area);
  SDL_StartTextInput();
  // An input method may only now deliver what it was composing when the last entry was closed.
  SDL_PumpEvents();
  SDL_Event late;
  while (SDL_PeepEvents(&late, 1, SDL_GETEVENT, SDL_TEXTEDITING, SDL_TEXTEDITING_EXT) > 0) {
    if (late.type == SDL_TEXTEDITING_EXT) SDL_free(late.editExt.text);
  }
}

void Window::stopTextInput() {
  SDL_StopTextInput();
}

void Window::showHand(bool hand) {
  if (std::exchange(impl_->showsHand, hand) == hand) return;
  if (!impl_->hand) impl_->hand = SDL_CreateSystemCursor(SDL_SYSTEM_CURSOR_HAND);
  // Where there is no mouse there is no hand either, and setting none changes nothing.
  SDL_SetCursor(hand ? impl_->hand : SDL_GetDefaultCursor());
}

void Window::present() {
  SDL_GL_SwapWindow(impl_->window);
}

void Window::waitForNextFrame() {
  const auto now = std::chrono::steady_clock::now();
  if (impl_->nextFrame > now) std::this_thread::sleep_until(impl_->nextFrame);
  const auto period = std::chrono::duration_cast<std::chrono::steady_clock::duration>(
      std::chrono::duration<double>(1 / frameRate_));
  // Frames keep their beat unless one came too late for it.
  impl_->nextFrame = std::max(impl_->nextFrame + period, now);
}

void Window::renewContext() {
  SDL_GL_DeleteContext(impl_->context);
  impl_->createContext();
  push({InputEvent::CONTEXT_RENEWED});
}

}  // namespace runtime
