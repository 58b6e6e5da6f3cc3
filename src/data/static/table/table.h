#pragma once
// A global variable that gives access to a data table. The table's header declares it, and its source file defines it. The definition also
// registers the table, so there is no central list to maintain.
//
//   namespace allTemplates { extern Table<GateTemplateList> gateTemplateList; }   // gate_template.h
//   Table<GateTemplateList> allTemplates::gateTemplateList{2, "gate"};            // gate_template.cpp, with define_table.h
#include <map>
#include <memory>
#include <span>
#include <string>

class BaseTemplateList;
class TableText;

class BaseTable {
 public:
  using Pack = std::string (*)(std::span<TableText> sources);
  static const std::map<int, const BaseTable*>& all();
  static BaseTemplateList* find(int id);  // nullptr for an unknown number

  const int id;            // the table's number in the file of all tables
  const char* const name;  // the table's rows are in the files assets/tables/*/<name>.txt
  const Pack pack;         // turns these text files into the bytes of the table

 protected:
  BaseTable(int number, const char* fileName, Pack packRows, BaseTemplateList* list);
  ~BaseTable();
  std::unique_ptr<BaseTemplateList> list_;
};

template <class List>
class Table : public BaseTable {
 public:
  Table(int number, const char* fileName);
  List* get() const { return static_cast<List*>(list_.get()); }
  List* operator->() const { return get(); }
  List& operator*() const { return *get(); }
};
